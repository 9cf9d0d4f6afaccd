/*
 * Walks from the project list down to details, milestones and pictures by taps, and opens other
 * pages by id or from the approval lists.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/project'
const home = { route: `${area}/project_budge` }
/**
 * Collects the taps that follow the route: `from('project_budge_detail', project, project)` starts
 * at `home` and taps the same title twice, first in the list and then on the page it led to.
 */
const from = (route: string, ...taps: string[]) => ({ route: `${area}/${route}`, values: {}, from: home, taps })
/**
 * Has to equal the title on the screen, since it is tapped there.
 */
const project = '苏州新仓货架与托盘'
/** A node for which the staff of the tests are responsible. */
const id = 29

export default {
  pages: [
    from('project_budge_look', project),
    from('project_budge_detail', project, project),
    from('project_budge_milepost', project, '查看概况'),
    from('milepost_detail', project, '现场安装'),
    from('project_imagehome', project, '项目汇报'),
    from('project_imagedetail', project, '项目汇报', '现场安装'),
    { route: `${area}/project_jihuadetail`, values: { id } },
    { route: `${area}/project_xiangmudetail`, from: { route: `${area}/project_needapproval` }, taps: ['春季展会'] },
    { route: `${area}/project_mydetail`, from: { route: `${area}/project_myshenpi` }, taps: ['佛山展厅翻新'] },
  ],
  opened: [
    { ...home, values: { type: 2 } },
    from('new_milepost', project, '现场安装', '编辑'),
    from('project_imagenew', project, '项目汇报', '新增', '里程碑名称'),
  ],
  staff: [
    { ...home, values: { type: 2 } },
    { route: `${area}/project_huibao`, values: { id } },
  ],
} satisfies AreaPlaces
