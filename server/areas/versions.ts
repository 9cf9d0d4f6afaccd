import { companies, endpoint, people, records } from '../core/index.ts'
import { deskAction } from '../core/desk.ts'
import { pushClientOf } from '../core/push.ts'

/** What was announced last, by system. */
interface Version {
  sys: string
  version: string
  hot_flag: string
  is_login: string
  updateUrl: string
}
const versions = records<Version>('versions')

/** Versions such as "2.4.005" count by their numbers. */
const isNewer = (version: string, than: string) => version.localeCompare(than, 'en', { numeric: true }) > 0

endpoint('getmaxversion', (call) => {
  const person = people.get(call.text('userId'))
  if (person) pushClientOf(person.id, call.text('clientid'))
  const { version = '', hot_flag = 0, is_login = 0, updateUrl = '' } = versions.find({ sys: call.text('sys') }) ?? {}
  return {
    companyImg: companies.get(call.text('comid'))?.companyImg ?? '',
    userToken: person?.userToken ?? '',
    note: isNewer(version, call.text('version')) ? version : '',
    hot_flag,
    is_login,
    updateUrl,
  }
})

deskAction('version', {
  title: '发布新版本',
  fields: {
    sys: { label: '系统', choices: { Android: 'Android', iOS: 'iOS' } },
    version: '版本号，如 2.4.005（留空则撤回）',
    hot_flag: { label: '类型', choices: { 0: '小更新', 1: '新安装包' } },
    is_login: { label: '重新登录', choices: { 0: '不需要', 1: '需要' } },
    updateUrl: '下载地址',
  },
  run({ sys = '', version = '', hot_flag = '', is_login = '', updateUrl = '' }) {
    versions.removeWhere({ sys })
    if (version) versions.add({ sys, version, hot_flag, is_login, updateUrl })
  },
})
