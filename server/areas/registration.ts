/*
 * Handles everything that happens before someone can log in. A new company is stored at once with
 * state 0 beside an application, and approval switches it to state 1 and creates its first
 * department and administrator, while rejection deletes both records. People can apply to join
 * only a company in state 1, and their requests go to `joinApplications`. Phone ownership is
 * proved by comparing a sent SMS code, and passwords are hashed before they are stored.
 */
import { randomInt } from 'node:crypto'
import {
  type Call,
  companies,
  departments,
  endpoint,
  ok,
  people,
  personOf,
  records,
  refuse,
  Refused,
  type Stored,
  transaction,
  unreadCounter,
} from '../core/index.ts'
import { addMember, hashPassword } from '../core/company.ts'
import { deskAction } from '../core/desk.ts'
import { checkCode, sendCode, sendSms } from '../core/sms.ts'
import { joinApplications } from '../registers/joinApplications.ts'

/** How companies and people come in: SMS codes, new companies, applications to join, forgotten passwords. */

endpoint('getRandomNum', (call) => {
  // This endpoint reports through `code` and `message` instead of `ret`, so a refusal is turned
  // into that shape here; any other error is passed on.
  try {
    sendCode(call.text('phone'))
    return { code: 200, message: '验证码已发送' }
  } catch (error) {
    if (error instanceof Refused) return { code: 500, message: error.message }
    throw error
  }
})
endpoint('randomCreate', (call) => {
  sendCode(call.text('phone'))
  return ok()
})

function proveCode(call: Call): void {
  const state = checkCode(call.text('phone'), call.text('code'))
  if (state === 'expired') refuse('验证码失效，请重新获取！')
  if (state === 'wrong') refuse('验证码错误，请重新输入！')
}

endpoint('updatePassword', (call) => {
  // One phone can have accounts in several companies. Those in state 4 are left out, and if none
  // remain the answer is `ret` 3, before password or code is looked at.
  const accounts = people.where((person) => person.phone === call.text('phone') && person.state !== 4)
  if (!accounts.length) return { ret: 3, msg: '' }
  if (call.text('newPassword').length < 6) refuse('密码长度不能小于6位')
  const state = checkCode(call.text('phone'), call.text('randowm'))
  // The caller tells the cases apart by number: 1 for an expired code, 2 for a wrong one.
  if (state !== 'right') return { ret: state === 'expired' ? 1 : 2, msg: '' }
  // The code proves the phone, and with it every account that the phone has.
  const password = hashPassword(call.text('newPassword'))
  for (const person of accounts) people.patch(person.id, { password })
  return ok()
})

// New companies.
interface CompanyApplication {
  comId: number
  /** Name of the future administrator. */
  name: string
  phone: string
  /**
   * Already hashed, so `approve` hands it to `addMember` as it is.
   */
  password: string
}
const companyApplications = records<CompanyApplication>('companyApplications')

/** Whose administrators review new companies: the one that runs this server. */
const operator = 100001

endpoint('companycreate', (call) => {
  const [company, name, phone] = (['name', 'account', 'phone'] as const).map((field) =>
    call.text(field).trim(),
  ) as string[]
  if (!company || !name) refuse('请填写完整')
  if (call.text('password').length < 6) refuse('请输入大于6位的密码')
  // Companies still waiting for approval are found too, so a name is taken from the moment of
  // application.
  if (companies.find({ name: company! })) refuse('该企业已注册')
  proveCode(call)
  // Both records must appear together: a company without its application would hold its name while
  // missing from the review list.
  transaction(() => {
    const comId = companies.add({ name: company!, companyImg: '', state: 0 }).id
    const password = hashPassword(call.text('password'))
    companyApplications.add({ comId, name: name!, phone: phone!, password })
  })
  return ok()
})

/**
 * The department comes first because the new administrator needs its id. The SMS follows the
 * transaction, so a failure inside it sends no message of success.
 */
function approve({ id, comId, name, phone, password }: Stored<CompanyApplication>): void {
  transaction(() => {
    companies.patch(comId, { state: 1 })
    const deptId = departments.add({ comId, pid: 0, simplename: '总经办', fullname: '总经办' }).id
    addMember({ comId, deptId, name, phone, password, role: 'admin', responseName: '企业管理员' })
    companyApplications.remove(id)
  })
  sendSms(phone, `您的企业“${companies.get(comId)!.name}”已通过审核，公司ID：${comId}，请登录。`)
}

function reject({ id, comId, phone }: Stored<CompanyApplication>): void {
  // The message needs the company's name, so it must be built before the company is removed.
  // Removal also frees the name for a new application.
  sendSms(phone, `您的企业“${companies.get(comId)!.name}”未通过审核。`)
  companies.remove(comId)
  companyApplications.remove(id)
}

endpoint('appcompanyApplyList', () =>
  ok({
    data: companyApplications
      .where()
      .map(({ id, comId, phone }) => ({ id, name: companies.get(comId)!.name, phone, tax_code: String(comId) })),
  }),
)
// An application is named by its id when it is accepted, by its tax code when it is refused.
endpoint('auditCompany', (call) => {
  const actor = personOf(call.text('userId'))
  if (actor.comId !== operator || actor.role !== 'admin') refuse('您没有审核权限')
  const refused = call.text('flag') === '1'
  const key = call.number('companyId')
  const application = refused ? companyApplications.find({ comId: key }) : companyApplications.get(key)
  if (!application) refuse('该申请已处理')
  if (refused) reject(application)
  else approve(application)
  return ok()
})
deskAction('approveCompany', {
  title: '通过企业注册',
  fields: { phone: '管理员手机号' },
  run({ phone }) {
    // The desk action identifies the application by the phone given when applying, and returns the
    // id of the approved company.
    const application = companyApplications.find({ phone: phone! }) ?? refuse('没有待审核的企业')
    approve(application)
    return application.comId
  },
})
unreadCounter((person) => {
  const waiting = companyApplications.where()
  if (person.comId !== operator || person.role !== 'admin' || !waiting.length) return []
  // With three applications waiting, the entry shows the name from the last one and a size of 3.
  const content = `${companies.get(waiting.at(-1)!.comId)!.name}申请入驻`
  const entry = {
    title: '公司加入申请',
    content,
    img: '/menu/tile/building-2.png',
    time: '',
    timeLone: 0,
    idValue: 'companyApplications',
  }
  return [{ type: 9, size: waiting.length, ...entry }]
})

// Joining a company by its id, which is the invitation code.
endpoint('getcheckCompany', (call) => {
  const company = companies.get(call.text('comId'))
  // A company that awaits approval is answered just like an unknown one, with result 1 and no
  // name.
  const known = company?.state === 1
  return ok({ data: { result: known ? 0 : 1, name: known ? company.name : '' } })
})

function apply(call: Call, wxid?: string) {
  const [name, phone] = [call.text('name').trim(), call.text('phone').trim()]
  const comId = call.number('company_account')
  if (companies.get(comId)?.state !== 1) refuse('公司账号不正确')
  if (!name) refuse('请输姓名')
  if (people.find({ comId, phone, state: 0 })) refuse('您已经是该公司的成员，请直接登录')
  if (joinApplications.find({ comId, phone })) refuse('您已提交过申请，请等待管理员审核')
  if (wxid && people.find({ wxid, comId })) refuse('该微信已绑定其他账号')

  // Without a code nothing proves the phone: its owner gets a password of the server's.
  const typed = call.has('code')
  // The number lies between 0 and 99999999 and is padded with zeros, so 42 becomes 00000042 and
  // always passes the length check below.
  const password = typed ? call.text('password') : String(randomInt(100_000_000)).padStart(8, '0')
  if (password.length < 6) refuse('请输入大于6位的密码')
  if (typed) proveCode(call)
  joinApplications.add({ comId, name, phone, password: hashPassword(password), ...(wxid && { wxid }) })
  // Only the hash is stored, so this is the one place where the generated password can still be
  // sent.
  if (!typed) sendSms(phone, `您申请加入企业，通过后可用手机号和密码${password}登录。`)
  return ok()
}

endpoint('getjoinCompany', (call) => apply(call))
// `||` and not `??`, because a missing token may arrive as an empty string, which must be refused
// as well.
endpoint('getjoinCompanyWx', (call) => apply(call, call.text('wxToken') || refuse('微信授权失败')))
