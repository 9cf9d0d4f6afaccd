import { people, push, refuse } from '../core/index.ts'
import { deskAction } from '../core/desk.ts'

// A message as the production server would send it; "QL…" names a group chat, an empty id none.
deskAction('push', {
  title: '发送推送消息',
  fields: { phone: '接收人手机号', title: '标题', content: '内容', id: '发送人或群聊编号', avatar: '头像地址' },
  run: ({ phone, title = '', content = '', id, avatar }) => {
    const receivers = people.where({ phone: phone! })
    if (!receivers.length) refuse('没有这个手机号')
    for (const person of receivers) push(person.id, { title, content, ...(id && { payload: { id, avatar } }) })
  },
})
