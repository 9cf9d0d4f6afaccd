import { reactions, records, seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'

/** Chapters, sections and lessons by their names; a lesson tells its kind and length, such as "视频 08:30". */
export interface Outline {
  [name: string]: Outline | string
}

export interface Course {
  title: string
  teacherName: string
  /** Formatted text. */
  content: string
  /** How many people have joined. */
  number: number
  published: string
  classId: number
  /** Sign on the cover. */
  icon: string
  outline: Outline
}

export const classes = records<{ pid: number; name: string }>('courseClasses')
export const courses = records<Course>('courses')

const selling: Outline = {
  '第一章 拜访之前': {
    了解客户: { 如何读懂一家公司: '视频 08:30', '拜访清单（讲义）': '文档 6页' },
    约定时间: { 三句话约到客户: '视频 05:12' },
  },
  '第二章 面对面': {
    提问与倾听: { 开放式提问: '视频 10:05', 把沉默留给客户: '视频 06:40' },
    处理异议: { 价格太高怎么办: '视频 09:18', '练习：常见异议': '文档 4页' },
  },
  '第三章 拜访之后': { 写一份好的拜访记录: '视频 04:55' },
}
const office: Outline = {
  '第一节 认识界面': '视频 06:20',
  '第二节 常用操作': '视频 12:08',
  课后练习: '文档 3页',
}
const reading: Outline = { '第一章 基本概念': { 讲义: '文档 12页', 案例讲解: '视频 07:45' }, '第二章 实际操作': office }

type Seed = [title: string, teacher: string, category: string, icon: string, number: number, outline: Outline]
const tree: Record<string, string[]> = {
  销售: ['客户拜访', '商务谈判', '外贸实务'],
  管理: ['团队管理', '时间管理'],
  办公技能: ['表格', '演示', '写作'],
  职业素养: ['沟通', '安全'],
}
const seeds: Seed[] = [
  ['客户拜访的五个步骤', '周明远', '客户拜访', 'handshake', 326, selling],
  ['外贸单证从零开始', '方圆', '外贸实务', 'ship', 214, reading],
  ['表格函数二十讲', '刘思源', '表格', 'table', 548, office],
  ['新主管的第一个九十天', '陈晓岚', '团队管理', 'users', 187, reading],
  ['不加班的时间管理', '倪红', '时间管理', 'alarm-clock', 402, office],
  ['让人听得懂的工作汇报', '欧阳明月', '沟通', 'message-circle', 371, reading],
  ['价格谈判中的让步艺术', '高翔', '商务谈判', 'scale', 259, selling],
  ['一页纸讲清一个方案', '蔡文静', '演示', 'presentation', 163, office],
  ['仓库安全与叉车规范', '丁磊', '安全', 'shield-check', 92, reading],
  ['商务邮件怎么写', '江一帆', '写作', 'mail', 288, office],
  ['信用证常见的十个坑', '方圆', '外贸实务', 'file-warning', 135, reading],
  ['展会接待全流程', '蔡文静', '客户拜访', 'store', 118, selling],
  ['给反馈，也听反馈', '欧阳明月', '团队管理', 'messages-square', 204, reading],
]

seedOnce('courses', () => {
  const ids = new Map<string, number>()
  for (const [name, inside] of Object.entries(tree)) {
    const pid = classes.add({ pid: 0, name }).id
    for (const below of inside) ids.set(below, classes.add({ pid, name: below }).id)
  }
  seeds.forEach(([title, teacherName, category, icon, number, outline], index) => {
    const content = `<p>本课程由${teacherName}主讲，内容来自公司内部的真实案例，适合刚接触“${category}”的同事，也适合想系统回顾的老员工。</p><p>学完之后，您将能够：</p><ul><li>说清楚每一步为什么这样做；</li><li>在自己的工作中马上用起来；</li><li>带着一位新同事完成一次练习。</li></ul>`
    const published = dayFromNow(-((index * 37) % 200))
    courses.add({ title, teacherName, content, number, published, classId: ids.get(category)!, icon, outline })
  })
  const said = reactions('courses')
  said.comment(1, 38, '第二章的提问方法，昨天拜访就用上了，效果很好。', `${dayFromNow(-12)} 18:06:44`)
  said.comment(1, 33, '讲义可以直接打印出来带着走，赞。', `${dayFromNow(-5)} 12:31:09`)
  said.comment(3, 21, '终于搞懂了查找函数。', `${dayFromNow(-2)} 20:17:30`)
})
