import type { CirclePostFields, PostFlag } from './types'

type Field = Exclude<keyof CirclePostFields, 'title' | 'classN' | 'description' | 'content' | 'imgUrl'>

/** What differs between the pages of the four kinds of posts. */
export interface KindOfPost {
  flag: PostFlag
  /** What one of them is called. */
  noun: string
  /** Title of their list in the circle. */
  title: string
  /** What the search field of their list in the circle asks for. */
  search: string
  /** The same for the list of one's own. */
  searchOwn: string
  /** Its list is one of a circle's main pages. */
  carriesTabBar?: boolean
  form: {
    route: 'pages/quanzih5/fabu' | 'pages/quanzih5/addhuodong' | 'pages/quanzih5/addzixun' | 'pages/quanzih5/addphoto'
    verb: '发布' | '创建'
    /** The button beside the search field of the lists, which all offer a round "+" too. */
    button?: boolean
    prompt: string
    /** What it asks for beside title, category, description, body and pictures. */
    rows: readonly {
      field: Field
      label: string
      input: 'text' | 'tel' | 'digit' | 'date' | 'region' | 'place'
      prompt?: string
      /** The date begins at today's. */
      fromToday?: boolean
    }[]
    mostPictures: number
    /** Marks all but the description as expected, though none but title and category must be there. */
    expectsAll?: boolean
  }
  /** What its page tells beside title, author, description and body. */
  facts: readonly { field: Field; label: string; icon: string }[]
  /** The description stands above these facts. */
  factsLast?: boolean
  /** Lists name the date and the region in place of the time and how often it was read. */
  namesRegion?: boolean
  /** It is all pictures: without a formatted body, and without a link to share. */
  album?: boolean
}

export const help: KindOfPost = {
  flag: 0,
  noun: '互助',
  title: '互动',
  search: '搜索标题',
  searchOwn: '搜索姓名',
  carriesTabBar: true,
  form: {
    route: 'pages/quanzih5/fabu',
    verb: '发布',
    button: true,
    prompt: '简短的标题',
    rows: [
      { field: 'endTime', label: '有效期限', input: 'date', fromToday: true },
      { field: 'addr', label: '有效区域', input: 'region' },
    ],
    mostPictures: 9,
  },
  facts: [
    { field: 'endTime', label: '互助日期', icon: 'info-o' },
    { field: 'addr', label: '互助地区', icon: 'location-o' },
  ],
}

export const activity: KindOfPost = {
  flag: 1,
  noun: '活动',
  title: '活动',
  search: '搜索活动标题',
  searchOwn: '搜索活动标题',
  carriesTabBar: true,
  form: {
    route: 'pages/quanzih5/addhuodong',
    verb: '创建',
    button: true,
    prompt: '简短的活动标题',
    rows: [
      { field: 'startTime', label: '活动日期', input: 'date' },
      { field: 'moneyName', label: '费用说明', input: 'text', prompt: '活动费用说明,比如AA制' },
      { field: 'phone', label: '联系方式', input: 'tel', prompt: '活动发起者联系方式' },
      { field: 'endTime', label: '报名截至', input: 'date' },
      { field: 'count', label: '人数上限', input: 'digit', prompt: '活动人数上限' },
      { field: 'addr', label: '活动地点', input: 'region' },
      { field: 'newAddr', label: '详细地址', input: 'place' },
    ],
    mostPictures: 9,
    expectsAll: true,
  },
  facts: [
    { field: 'startTime', label: '活动日期', icon: 'calendar-o' },
    { field: 'endTime', label: '截止日期', icon: 'info-o' },
    { field: 'moneyName', label: '费用说明', icon: 'balance-o' },
    { field: 'phone', label: '联系方式', icon: 'phone-o' },
    { field: 'addr', label: '活动地区', icon: 'location-o' },
    { field: 'newAddr', label: '详细地址', icon: 'guide-o' },
  ],
  namesRegion: true,
}

export const news: KindOfPost = {
  flag: 2,
  noun: '资讯',
  title: '资讯',
  search: '搜索资讯标题',
  searchOwn: '搜索资讯标题',
  form: {
    route: 'pages/quanzih5/addzixun',
    verb: '发布',
    prompt: '简短的标题',
    rows: [{ field: 'addr', label: '资讯区域', input: 'region' }],
    mostPictures: 9,
  },
  facts: [{ field: 'addr', label: '资讯地区', icon: 'location-o' }],
  factsLast: true,
  namesRegion: true,
}

export const album: KindOfPost = {
  flag: 3,
  noun: '相册',
  title: '相册',
  search: '搜索相册标题',
  searchOwn: '搜索活动标题',
  form: {
    route: 'pages/quanzih5/addphoto',
    verb: '创建',
    button: true,
    prompt: '简短的标题',
    rows: [],
    mostPictures: 20,
  },
  facts: [],
  namesRegion: true,
  album: true,
}
