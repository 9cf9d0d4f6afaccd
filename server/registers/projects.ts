import type { ProjectRecord } from '../../src/pages/service/projects.ts'
import { listIn } from '../../src/pages/service/texts.ts'
import { type Call, gone, people, records, seedOnce, type Stored, transaction } from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'

/**
 * The company's one register of projects. Customer relations and planning both write it, and two fields then mean
 * different things; contracts and receivables name its projects. What belongs to a project, such as its plan, takes its
 * ids from the same numbers, because requests name either in one parameter: `records<PlanNode>('planNodes', 'projects')`.
 */
export interface Project {
  comId: number
  projectName: string
  projectRemark: string
  /** From planning the managers, a JSON list of `id` and `name`; from customer relations who decides, as typed. */
  projectManager: string
  projectSkill: string
  /** From planning the investment in 10,000 yuan; from customer relations who decides, as typed. */
  projectBusiness: string
  /** Who saved it last. */
  projectCreId: number
  projectCreTime: string
  beginTime: string
  endTime: string
  /** Picture addresses, joined by ",". */
  url: string
}

export const projects = records<Project>('projects')
export const projectOf = (id: number | string): Stored<Project> => projects.get(id) ?? gone('该项目已删除')

/** Projects whose name holds the searched text, the newest first. */
export const findProjects = (comId: number, condition = ''): Stored<Project>[] =>
  projects
    .where((project) => project.comId === comId && project.projectName.includes(condition.trim()))
    .toReversed()
    .toSorted((one, other) => other.projectCreTime.localeCompare(one.projectCreTime))

/** Who manages a project by planning; nobody where customer relations typed a name. */
export const managersOf = ({ projectManager }: Project) => listIn<{ id: number; name: string }>(projectManager) ?? []

/** A project as requests answer it, also by the names that planning has for some fields. */
export function projectRecord(project: Stored<Project>): ProjectRecord {
  const managers = managersOf(project)
  return {
    ...project,
    name: project.projectName,
    content: project.projectRemark,
    money: /^[\d.]+$/.test(project.projectBusiness) ? project.projectBusiness : '',
    userName: managers.map(({ id }) => id).join(','),
    userNameList: managers.map(({ name }) => name).join(','),
  }
}

/** What customer relations sent of a project; all other fields are left as they are. */
export const fromCustomerRelations = (
  call: Call<'projectName' | 'projectRemark' | 'projectManager' | 'projectSkill' | 'projectBusiness' | 'projectCreId'>,
): Partial<Project> => ({
  ...call.sent('projectName', 'projectRemark', 'projectManager', 'projectSkill', 'projectBusiness'),
  projectCreId: call.number('projectCreId'),
})

/** What planning sent of a project, also where that is what customer relations has typed. */
export function fromPlanning(
  call: Call<'name' | 'content' | 'money' | 'mainUser' | 'beginTime' | 'endTime' | 'url' | 'creId'>,
): Partial<Project> {
  const managers = call.list('mainUser').flatMap((id) => people.get(id) ?? [])
  return {
    ...call.sent('beginTime', 'endTime', 'url'),
    projectName: call.text('name'),
    projectRemark: call.text('content'),
    projectBusiness: call.text('money'),
    projectManager: managers.length
      ? JSON.stringify(managers.map(({ id, name }) => ({ id, name })))
      : call.text('mainUser'),
    projectCreId: call.number('creId'),
  }
}

export function addProject(comId: number, values: Partial<Project>): Stored<Project> {
  const empty = { projectName: '', projectRemark: '', projectManager: '', projectSkill: '', projectBusiness: '' }
  const dates = { projectCreTime: stamp(), beginTime: '', endTime: '' }
  return projects.add({ ...empty, ...dates, url: '', projectCreId: 0, ...values, comId })
}

type Removal = (id: number) => void
const removals: Removal[] = []

/** What an area does when a project is deleted: with it goes what the area keeps for it. */
export function onProjectRemoved(work: Removal): void {
  removals.push(work)
}

export function removeProject(id: number): void {
  transaction(() => {
    for (const work of removals) work(id)
    projects.remove(id)
  })
}

seedOnce('projects', () => {
  const [yuanshan, qinghe] = [100001, 100002]
  const planned = (name: string, money: string, ids: number[], begin: number, end: number, remark: string) =>
    addProject(yuanshan, {
      projectName: name,
      projectRemark: remark,
      projectBusiness: money,
      projectManager: JSON.stringify(ids.map((id) => ({ id, name: people.get(id)!.name }))),
      projectCreId: ids[0]!,
      projectCreTime: `${dayFromNow(begin - 14)} 09:30:00`,
      beginTime: dayFromNow(begin),
      endTime: dayFromNow(end),
    })
  const earlier: [name: string, money: string, managers: number[], begin: number, end: number, remark: string][] = [
    ['佛山展厅翻新', '18', [2], -400, -340, '重做灯光与样品墙，接待能力增加一倍。'],
    ['会员门店餐具更换', '42.8', [3], -330, -250, '六十家门店分三批换新，旧品统一回收。'],
    ['仓储管理系统上线', '26', [23, 29], -300, -180, '扫码入库、批次追溯，与财务账套对接。'],
    ['养老院样板间', '12.6', [3, 22], -210, -150, '两间标准护理房，供客户现场体验。'],
    ['海外采购渠道开拓', '60', [24, 20], -190, 170, '越南、马来西亚各找两家备选工厂。'],
    ['质检流程改造', '9.5', [24], -150, -60, '到货抽检改为按批次风险分级。'],
    ['年度客户答谢会', '15', [31, 2], -120, -100, '两百人规模，含工厂参观。'],
    ['春季展会', '22', [2, 3], -30, 75, '三十六平方米展位，主推酒店与养老两条产品线。'],
  ]
  for (const project of earlier) planned(...project)
  planned('苏州新仓货架与托盘', '86.5', [23, 30], -75, 20, '一期八百组横梁式货架，含安装与验收。')
  planned('云栖酒店布草年度供货', '120', [25, 26], -40, 325, '二十三家门店，按月配送，旧品回收。')
  planned('华南仓搬迁', '35', [27], 10, 55, '从佛山迁往广州黄埔，搬迁期间由苏州仓代发。')
  const prospect = (name: string, days: number, remark: string, [manager, skill, business]: string[]) =>
    addProject(yuanshan, {
      projectCreTime: `${dayFromNow(-days)} 15:10:00`,
      projectName: name,
      projectRemark: remark,
      projectManager: manager,
      projectSkill: skill,
      projectBusiness: business,
      projectCreId: 2,
    })
  prospect('康禾养老院家具采购', 22, '预计下月招标，先送样品。', ['许院长', '设备科 罗工', '财务 方经理'])
  prospect('一品茶饮门店餐具', 3, '首批五十家门店，要求印标识。', ['赵总', '', '采购 孙小姐'])
  addProject(qinghe, { projectName: '茶饮品牌视觉升级', projectManager: '赵总', projectCreId: 51 })
})
