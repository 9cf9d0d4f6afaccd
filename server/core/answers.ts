import { Gone, type Refused } from './calls.ts'

/** Operations that answer one record. Where it was deleted, they answer without it. */
export const oneRecord: ReadonlySet<string> = new Set(
  `applyProcessDetailShow approvalDetail assetReceivableDetial attentanceDetialByPlanId carinfoListDetial circleDetial
  contractDetial customerDetial dailDeil emailListForDetial financeDetial groupDetial
  groupUserDetial meetDetial monthCheckDetial myIdeaDetial Notice projectCreateBudgetDetial projectCreateDetial
  projectDetial projectmodelAllDetial receivableDetial resposibileContentList salaryDetial selectCustomerDetialForId
  selectCustomerMessage selectCustomerModelDetial selectkindClassDetial selectProjectPlantMainDetial selectQuanUser
  serverMenueDetial signNoticeDetial stockProjectDetial stockProjectInDetial supplierCommodityDetialById
  supplierDetialById targetListDetial taskDetial taxInfoFoDetial`.split(/\s+/),
)

/** Whether a reader asks for a record that there isn't any more. Those who want to change one are refused. */
export const readsMissing = (names: readonly string[], error: Refused): boolean =>
  error instanceof Gone && names.some((name) => oneRecord.has(name))

/** Operations that bring nothing but `ret`, which the app reads. What the others answer then, nobody reads. */
const onlyRet = new Set(
  `addallkind addBusiness addCircle addCustomerFllow addCustomerFllowDiscuss addDailDis addQuanForUser addTask
  addTodayBalance addTodayInProject appPasswordEnsure changeUser companycreate companyUpdate coverManager
  dailDiscuss deleteStockProject delQuan delTask disscussUpdate emailsave ensureMeet friendsave getjoinCompany
  getjoinCompanyWx groupsave groupUpdate groupUsersave groupUserUpdate helpOrAnswer ideasave insertUserWxTemp
  modifypasswordByUserId noticesave processApprovalStepAllSave projectBudgetAdd projectBudgetMoneyAdd
  projectBudgetReallAdd projectCreateAdd projectCreateImageProgessAdd quanUpdate salarySignEnsure saveDiscuss
  saveFinance saveRecruitment saveSignMeeter saveStockProject targetsave taxKindUpdate taxsave taxUpdate
  updateCustomerFllow updateCustomerFllowDiscuss updateFinance updateInOutMoney updatePassword updateRecruitment
  updaterespose updateSignNotice updateTarget updateTask updateTodayBalance updateUsergangwei updateUserQuan
  updateUserRole uploadUserInfo`.split(/\s+/),
)

/**
 * Fields whose form says something: missing or empty, text or number, an empty list, a total of 0. Some do so for one
 * operation alone.
 */
const formed = new Set(
  'describestr position isLocation timeLone items projectBudgetAll text rejectStepList.userName'.split(' '),
)

/** What some servers leave empty though there is more to tell: how a day's track is, and what a group looks like. */
const isSpared = (value: unknown, name: string): boolean =>
  typeof value === 'string' && (name === 'warning' || (name === 'avatar' && value.includes(',')))

const amount = /(money|price|budget|compensation|reimbursement)$/i
const day = /(?<=^|,)\d{4}-\d\d?-\d\d?(?=,|$)/g
const time = /^\d{4}-\d\d?-\d\d? \d\d:\d\d$/

/** Whether a value says nothing; a record without anything in it is none. */
const isEmpty = (value: unknown): boolean =>
  (value ?? '') === '' || (typeof value === 'object' && Object.values(value!).every(isEmpty))

/**
 * The same as another server writes it. Each has one way for a field, and another one for the next: so `turn` counts by
 * operation and field.
 */
function written(value: unknown, name: string, turn: number): unknown {
  if (amount.test(name) && !(value instanceof Object) && !Number.isNaN(Number(value ?? 0)))
    return isEmpty(value) ? [0, '0.00'][turn % 2] : Number(value)
  if (isSpared(value, name)) return ''
  // What stands at the top has nothing above it: that may be 0, or nothing at all.
  if (isEmpty(value) || (name === 'pid' && value === 0)) return [undefined, null, '', 'undefined'][turn % 4]
  if (typeof value === 'number') return turn % 2 ? String(value) : value
  if (typeof value === 'string') return value.replace(day, '$& 00:00:00').replace(time, '$&:00')
  return value
}

/** Writes each field otherwise, and in each row one that no page knows. */
function roughly(value: unknown, operation: string, row = false): unknown {
  if (Array.isArray(value)) return value.map((entry) => roughly(entry, operation, true))
  if (!value || typeof value !== 'object') return value
  const fields = Object.entries(value).map(([name, field]: [string, unknown]) => {
    if (formed.has(name) || formed.has(`${operation}.${name}`)) return [name, field]
    return [name, roughly(written(field, name, (operation + name).length), operation)]
  })
  return { ...Object.fromEntries(fields), ...(row && { spareField: '0' }) }
}

/** An answer as another server would give it, which knows the same but writes it otherwise. */
export function otherwise(names: readonly string[], answer: unknown): unknown {
  const { ret, result } = Object(answer) as { ret?: unknown; result?: object }
  const bringsNothing = ret === 0 && result && !Object.keys(result).length
  if (!bringsNothing) return roughly(answer, names[0]!)
  if (names.some((name) => onlyRet.has(name))) return { ret: '0', msg: 'success' }
  return [true, '', { msg: 'success' }][names[0]!.length % 3]
}
