/*
 * Fills the example projects with milestones, stages and reports, then runs some approvals on
 * them. The order matters: nodes must be stored before reports and chains can find them by name,
 * and a chain must have begun before anyone can decide in it. Approvals go through `begin` and
 * `decide` instead of being written as finished steps, so they follow the same rules as those made
 * by users and rely on the approvers set up in decisions.ts.
 */
import { seedOnce, type Stored } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { managersOf, type Project, projects } from '../../registers/projects.ts'
import { begin, decide, stepsOf, closing, itself } from './decisions.ts'
import { imageReports, nodes, type PlanNode, reports } from './plan.ts'

/** A milestone or stage: name, days from now on which it begins and ends, completion, and how it goes. */
type Row = [name: string, begin: number, end: number, progess: number | '', describe: string, stages?: Row[]]

/**
 * Keys must equal the projects' names. Stages leave their completion empty, which reads as 0 until
 * their closing is agreed to and then as 100; a milestone's figure is its own and isn't worked out
 * from its stages.
 */
const plans: Record<string, Row[]> = {
  苏州新仓货架与托盘: [
    ['方案与报价', -75, -60, 100, '客户已确认布局图。'],
    [
      '生产与发货',
      -60,
      -20,
      100,
      '分两批发货，第二批含护栏。',
      [
        ['第一批货架', -60, -35, '', '四百组，已到仓。'],
        ['第二批货架与护栏', -40, -20, '', '四百组，已到仓。'],
      ],
    ],
    [
      '现场安装',
      -20,
      8,
      65,
      '东区完成，西区正在立柱。',
      [
        ['东区安装', -20, -6, '', '已完成自检。'],
        ['西区安装', -6, 6, '', '立柱过半，等叉车配合。'],
        ['承重测试', 6, 8, '', ''],
      ],
    ],
    ['验收与培训', 10, 20, 0, ''],
  ],
  云栖酒店布草年度供货: [
    ['首批门店换新', -40, -10, 100, '八家门店完成。'],
    ['每月配送', -10, 325, 12, '本月配送率 99%。'],
  ],
  华南仓搬迁: [
    ['新仓签约', 10, 20, 0, '两处备选，正在谈租金。'],
    ['分批搬运', 25, 45, 0, ''],
  ],
  春季展会: [
    [
      '展位设计',
      -30,
      -5,
      90,
      '效果图第三稿，等总经理定。',
      [
        ['主视觉', -30, -18, '', '已定稿。'],
        ['搭建图纸', -18, -5, '', '水电点位待场馆确认。'],
      ],
    ],
    ['样品与资料', -5, 40, 30, '酒店线样品已备齐。'],
    ['邀约客户', 20, 70, 0, ''],
  ],
  海外采购渠道开拓: [['工厂初筛', -190, -60, 100, '越南三家、马来西亚两家入围。']],
  养老院样板间: [['客户参观', -170, -150, 100, '接待十一批客户。']],
}

seedOnce('projectPlans', () => {
  // A data folder from before these projects goes on without their plans.
  const named = [...Object.keys(plans), '华南仓搬迁', '佛山展厅翻新']
  // One missing project stops the whole seed, so that the lookups below can count on finding
  // theirs.
  if (!named.every((projectName) => projects.find({ projectName }))) return

  const project = (name: string) => projects.find({ projectName: name })!
  // Searches the nodes of all projects, so a name used here must belong to one node only.
  const node = (name: string) => nodes.find({ name })!

  // Milestones hang under the project with flag 0; the call for their stages passes the
  // milestone's id and flag 1. Numbers start again under each parent: the third milestone is L3,
  // its second stage J2.
  function add({ id: projectId }: Stored<Project>, parent: number, flag: 0 | 1, rows: Row[]): void {
    rows.forEach(([name, from, to, progess, describe, stages = []], index) => {
      const fields: PlanNode = {
        projectId,
        parent,
        flag,
        name,
        num: `${flag ? 'J' : 'L'}${index + 1}`,
        money: '',
        progess: String(progess),
        describe,
        remark: '',
        beginTime: dayFromNow(from),
        endTime: dayFromNow(to),
        url: '',
        levelCreate: flag ? '' : '客户书面确认',
        copies: flag ? [] : [1],
        facts: [],
        documents: [],
      }
      // The node is stored first because its stages need its id. A row without stages passes an
      // empty list, which ends the descent.
      add(projects.get(projectId)!, nodes.add(fields).id, 1, stages)
    })
  }
  for (const [name, rows] of Object.entries(plans)) add(project(name), project(name).id, 0, rows)

  nodes.patch(node('现场安装').id, {
    levelCreate: '立柱垂直度偏差小于 1/1000，每层承重两吨',
    url: '/static/notices/floor-plan.svg,/static/moments/warehouse.svg',
    facts: [
      { name: '安装单位', cont: '苏州恒立安装队' },
      { name: '现场联系人', cont: '马骏' },
    ],
    documents: [{ fileUrl: '/admin/static/mail/rack-quote.xlsx', fileName: '仓储货架报价单.xlsx' }],
  })

  // The minute is 30 less the days, so a report from six days ago is stamped 17:36. That stays a
  // valid two-digit minute for days from -29 to 20.
  const said = (name: string, userId: number, days: number, content: string, imgUrl = '') =>
    reports.add({
      nodeId: node(name).id,
      userId,
      content,
      imgUrl,
      url: '[]',
      creTime: `${dayFromNow(days)} 17:${30 - days}:00`,
    })
  said('东区安装', 23, -6, '东区四百组货架安装完成，自检合格。', '/static/moments/warehouse.svg')
  said('西区安装', 30, -1, '立柱完成一半，明天继续，需要两台叉车配合到周五。', '/static/notices/floor-plan.svg')
  said('主视觉', 3, -18, '主视觉定稿，印刷文件已交工厂。', '/static/moments/booth.svg')
  said('搭建图纸', 3, -2, '场馆回复水电点位下周一给出，图纸顺延两天。')
  // `said` stores an empty list of documents, so the one report that has a document gets it
  // afterwards.
  reports.patch(reports.find({ nodeId: node('主视觉').id })!.id, {
    url: JSON.stringify([{ fileUrl: '/admin/static/courses/handout.pdf', fileName: '主视觉规范.pdf' }]),
  })

  imageReports.add({
    projectCreateId: project('苏州新仓货架与托盘').id,
    milestoneId: node('现场安装').id,
    subuserName: '丁磊',
    subCreTime: dayFromNow(-3),
    descrie: '东区通道已划线，西区地面找平完成。',
    url: '/static/moments/warehouse.svg,/static/notices/floor-plan.svg',
  })

  // What has been decided on, and what waits.
  const decideFirst = (item: number, subject: typeof itself | typeof closing, agrees: boolean, contente: string) => {
    // Takes the step that is pending now. There must be one, so `ask` has to come first and must
    // have found an approver.
    const step = stepsOf(item, subject).find(({ state }) => state === 0)!
    decide(step.id, step.userId, { agrees, contente, imgUlr: '' })
  }
  const ask = (name: string, chain: 'project' | 'node' | 'closing') => {
    const item = chain === 'project' ? { ...project(name), name, projectId: project(name).id } : node(name)
    // The project's first manager asks. `begin` passes over the asker while the chain names
    // others, so this choice also settles who approves.
    begin(item, chain, Number(managersOf(projects.get(item.projectId)!)[0]!.id))
    return item.id
  }
  // `ask` runs first, as the argument, and hands on the item's id.
  decideFirst(ask('第一批货架', 'closing'), closing, true, '数量与箱单一致。')
  decideFirst(ask('第二批货架与护栏', 'closing'), closing, true, '')
  // A rejected closing puts the stage back to code 1, from where it can be asked for again, and
  // keeps the reason.
  decideFirst(ask('主视觉', 'closing'), closing, false, '请补充印刷打样的照片。')
  ask('东区安装', 'closing')
  ask('新仓签约', 'node')
  // The project chain names two approvers. If neither is the asker, this agreement only calls the
  // second and the project stays pending; if one of them is, it settles the matter.
  decideFirst(ask('云栖酒店布草年度供货', 'project'), itself, true, '毛利符合要求，同意。')
  ask('华南仓搬迁', 'project')
  // The general manager decides on what the sales manager wishes.
  decideFirst(ask('佛山展厅翻新', 'project'), itself, true, '控制在预算内，样品墙先做一面。')
  ask('春季展会', 'project')
})
