import type { AreaPlaces } from './index'

const zhou = { userId: 2, userName: '周明远', avatar: '/portrait/2.png' }
const course = { id: 1, titleimg: '/course/cover/1.svg', name: '客户拜访的五个步骤' }
const group = { heid: `QL${'0'.repeat(32)}weekend`, hename: '周末徒步小队' }

export default {
  pages: [
    { route: 'pages/book/course_Detail', values: course },
    { route: 'pages/book/friendsCirclebyID', values: zhou },
    { route: 'pages/book/writeFriendCircle', values: { type: 1, imgUrl: ['/scenery/1.svg', '/scenery/2.svg'] } },
    { route: 'pages/news/chatroom_complain', values: { heid: 2, hename: '周明远' } },
    { route: 'pages/news/chatroom_complain_m', values: { heid: 2, hename: '周明远', reason: '冒充他人' } },
    { route: 'pages/news/tousu_home', values: group },
    { route: 'pages/news/tousudetail', values: { ...group, reason: '存在欺诈骗钱行为' } },
  ],
  opened: [
    { route: 'pages/book/friendsCircle', taps: ['赞或评论'] },
    { route: 'pages/book/friendsCircle', taps: ['职场推荐'] },
    { route: 'pages/book/friendsCircle', taps: ['圈子'] },
    { route: 'pages/book/course_Detail', values: course, taps: ['目录'] },
    { route: 'pages/book/course_Detail', values: { ...course, id: 3 }, taps: ['开始学习'] },
  ],
} satisfies AreaPlaces
