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

/** Fields whose form says something: missing or empty, text or number, an empty list. */
const formed = new Set(['describestr', 'position', 'timeLone', 'items'])

/** Texts that join ids. Where there are none, some servers send the word for a missing value. */
const joinedIds = new Set(
  'userIds userIdList seeUseList concatUserId projectManageId hostId reportId joinId writeId'.split(' '),
)

const isEmpty = (value: unknown) => value === undefined || value === null || value === '' || String(value) === ''

/** Numbers as texts, nothing or a word for it in place of empty values, and in each row a field that no page knows. */
function roughly(value: unknown, row = false): unknown {
  if (typeof value === 'number') return String(value)
  if (Array.isArray(value)) return value.map((entry) => roughly(entry, true))
  if (!value || typeof value !== 'object') return value
  const fields = Object.entries(value).flatMap(([name, field]: [string, unknown]) => {
    if (formed.has(name)) return [[name, field]]
    if (field === '' && joinedIds.has(name)) return [[name, 'undefined']]
    if (!isEmpty(field)) return [[name, roughly(field)]]
    return name.length % 2 ? [] : [[name, null]]
  })
  return { ...Object.fromEntries(fields), ...(row && { spareField: '0' }) }
}

/** An answer as another server would give it, which knows the same but writes it otherwise. */
export function otherwise(names: readonly string[], answer: unknown): unknown {
  const { ret, result } = Object(answer) as { ret?: unknown; result?: object }
  const bringsNothing = ret === 0 && result && !Object.keys(result).length
  if (!bringsNothing) return roughly(answer)
  if (names.some((name) => onlyRet.has(name))) return { ret: '0', msg: 'success' }
  return [true, '', { msg: 'success' }][names[0]!.length % 3]
}
