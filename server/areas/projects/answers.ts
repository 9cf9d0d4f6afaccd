/*
 * Turns stored plan nodes and reports into the flat records that endpoints answer with. Lists
 * leave as JSON text inside string fields, and the people who get a copy leave as names instead of
 * ids.
 */
import type { Call, Stored } from '../../core/index.ts'
import { projectOf } from '../../registers/projects.ts'
import * as plan from './plan.ts'

/** A list as records keep it; empty for none. */
export const json = (list: readonly unknown[]) => (list.length ? JSON.stringify(list) : '')

/** A node as its pages and its approvers read it. */
export function nodeRecord(node: Stored<plan.PlanNode>, call: Call) {
  const { id, flag, parent, name, num, money, progess, beginTime, endTime, remark, url, levelCreate } = node
  const responsible = plan.responsibleFor(node)
  // The Set leaves one entry where two managers share a department. A manager whose department
  // isn't found adds an empty name.
  const departments = [...new Set(responsible.map((manager) => plan.departmentOf(manager.id)))]
  return {
    id,
    flag,
    pid: flag ? parent : '',
    name,
    num,
    money,
    progess,
    beginTime,
    endTime,
    remark,
    url,
    levelCreate,
    projectName: projectOf(node.projectId).projectName,
    describeA: node.describe,
    general: node.describe,
    imgUrl: url,
    otherUrl: call.withAddresses(json(node.documents)),
    processValue: plan.completionOf(node),
    depatList: JSON.stringify(departments.map((department) => ({ name: department }))),
    responseList: JSON.stringify(responsible),
    seeUserList: JSON.stringify(node.copies.map((copy) => ({ name: plan.nameOf(copy) }))),
    valueV: json(node.facts),
    code: plan.stateOf(node).code,
  }
}

/**
 * Cuts the time to its minutes: "2026-03-01 17:36:00" goes out as "2026-03-01 17:36".
 */
export const reportRecord = ({ id, userId, content, imgUrl, url, creTime }: Stored<plan.NodeReport>) => ({
  id,
  userName: plan.nameOf(userId),
  creTime: creTime.slice(0, 16),
  content,
  imgUrl,
  url,
})
