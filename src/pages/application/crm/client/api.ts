import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, Refusal } from '@/pages/service/request'
import { written } from '@/pages/service/texts'
import type { ProjectCustomerEntry, ProjectFollowerEntry, ProjectFormState } from './types'

/** A project with its customers and followers, as the form holds them. */
export async function project(projectId: Id) {
  const { projectList, projectCustomerList, projectFollowList } = (await ask('projectDetial', { projectId })) ?? {}
  const [record] = projectList ?? []
  if (!record) throw new Refusal('该项目不存在', 200, {})
  return {
    record,
    customers: (projectCustomerList ?? []).map((customer): ProjectCustomerEntry => ({
      id: customer.supplierId,
      name: customer.customerName,
      avatar: customer.avatar ?? '',
      price: written(customer.projectbudget),
      beizhu: written(customer.remark),
    })),
    followers: (projectFollowList ?? []).map((follower): ProjectFollowerEntry => ({
      id: follower.followUserId,
      name: follower.userName,
      avatar: follower.avatar ?? '',
      state: written(follower.followState),
      date: written(follower.followTime),
    })),
  }
}

/** A typed comma would part an entry in two where they are joined: its full-width twin is sent. */
const joined = (entries: readonly (Id | undefined)[]) =>
  entries.map((entry) => String(entry ?? '').replaceAll(',', '，')).join()

/** Adds a project, or changes the one that the form was filled from. */
export function saveProject({ clientId, customers, followers, ...form }: ProjectFormState): Promise<object> {
  const sent = {
    projectName: form.namecontent,
    projectRemark: form.explaincontent,
    projectManager: form.managerdecision,
    projectSkill: form.technologydecision,
    projectBusiness: form.businessdecision,
    projectCreId: currentUser().user_id,
    customers: joined(customers.map(({ id }) => id)),
    projectbudgets: joined(customers.map(({ price }) => price)),
    projectRemarks: joined(customers.map(({ beizhu }) => beizhu)),
    followUserIds: joined(followers.map(({ id }) => id)),
    followTimes: joined(followers.map(({ date }) => date)),
    followStates: joined(followers.map(({ state }) => state)),
    comid: currentUser().com_Id,
  }
  return clientId ? ask('projectUpdate', { ...sent, projectId: clientId }) : ask('projectSave', sent)
}

/** Its customers stay. */
export const removeProject = (projectId: Id) => ask('projectDel', { projectId })
