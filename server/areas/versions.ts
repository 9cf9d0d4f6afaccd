import { companies, endpoint, people, records } from '../core/index.ts'
import { deskAction } from '../core/desk.ts'
import { pushClientOf } from '../core/push.ts'

/** The newest version by system; the last one announced counts, and one without a note ends the announcement. */
interface Version {
  sys: string
  note: string
  hot_flag: string
  is_login: string
  updateUrl: string
}
const versions = records<Version>('versions')

endpoint('getmaxversion', (call) => {
  const person = people.get(call.text('userId'))
  if (person) pushClientOf(person.id, call.text('clientid'))
  const { note = '', hot_flag = 0, is_login = 0, updateUrl = '' } = versions.find({ sys: call.text('sys') }) ?? {}
  return {
    companyImg: companies.get(call.text('comid'))?.companyImg ?? '',
    userToken: person?.userToken ?? '',
    note,
    hot_flag,
    is_login,
    updateUrl,
  }
})

deskAction('version', {
  title: '发布新版本',
  fields: {
    sys: { label: '系统', choices: { Android: 'Android', iOS: 'iOS' } },
    note: '说明（留空则撤回）',
    hot_flag: { label: '类型', choices: { 0: '小更新', 1: '新安装包' } },
    is_login: { label: '重新登录', choices: { 0: '不需要', 1: '需要' } },
    updateUrl: '下载地址',
  },
  run({ sys = '', note = '', hot_flag = '', is_login = '', updateUrl = '' }) {
    versions.removeWhere({ sys })
    if (note) versions.add({ sys, note, hot_flag, is_login, updateUrl })
  },
})
