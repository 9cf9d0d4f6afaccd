/*
 * Serves the job board: ads, resumes, companies and news are kept in four record stores and
 * answered through named endpoints. Ads pass through `adsWhere`, which puts the newest first, and
 * the text filters all rest on `holds`. Saving takes the author from the caller's person record,
 * and updating compares that stored `creId` with the one in the call before it edits or removes
 * anything. Ads link to companies by `comid`, while the company endpoints look a company up by its
 * record id. The seeds fill all four stores through the same `add` that the save endpoints use.
 */
import type {
  BoardCompany,
  JobAd,
  JobAdFields,
  NewsItem,
  ResumeFields,
} from '../../src/pages/application/recruit/types.ts'
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  ok,
  pageOf,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'
import { boardCompanies, jobAds as seedAds, news as seedNews, resumes as seedResumes } from './recruiting/seeds.ts'

/** One job board for all companies: its lists ask neither who looks nor for which company. */

menuEntry('recruiting', {
  name: '招聘',
  icon: 'user-round-search',
  requestAddr: 'pages/application/recruit/recruit_home',
})

/**
 * `recommended` comes from the seeds alone: saving an ad writes false, and the edit list
 * `adFields` leaves it out, as it does `creId` and `comid`.
 */
export type StoredAd = JobAdFields & { creId: number; comid: number; recommended: boolean }
export type StoredResume = ResumeFields & { creId: number; creTime: string; updateCreTime: string }
/** `comid` is the company whose people write the ads. */
export type StoredCompany = Omit<BoardCompany, 'id' | 'count'> & { comid: number; people: number }

const ads = records<StoredAd>('jobAds')
const resumes = records<StoredResume>('resumes')
const companies = records<StoredCompany>('boardCompanies')
const news = records<NewsItem>('recruitingNews')

/** The newest first. */
const adsWhere = (fits: (ad: Stored<StoredAd>) => boolean = () => true): JobAd[] =>
  ads
    .where(fits)
    .toReversed()
    .map((ad) => ({ ...ad, messageId: 70_000 + ad.id }))

/**
 * An empty `text` is contained in every string, even an empty one, so a search without a condition
 * matches all records.
 */
const holds = (text: string, ...fields: string[]) => fields.some((field) => field.includes(text))

endpoint('recruitmentList', (call) => {
  const condition = call.text('condition').trim()
  // Flag '0' narrows the result to recommended ads; with another flag, or none, the text alone
  // decides.
  const found = adsWhere(
    (ad) => holds(condition, ad.name, ad.companyName, ad.positonTag) && (call.text('flag') !== '0' || ad.recommended),
  )
  const { rows, pages } = pageOf(found, call.number('currentPage'))
  return ok({ recruitmentList: { recruitmentList: rows, page: { pages } } })
})

/** The fields that a form sends. */
const written = <Field extends string>(call: Call<Field>, fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, call.text(field)])) as Record<Field, string>

/**
 * These names are both what a new ad copies from the call and what an edit may change. A field
 * added to `JobAdFields` has to be added here too, or no form can store it.
 */
const adFields = [
  'name',
  'money',
  'workAddr',
  'workExpressice',
  'positonDescrib',
  'positonTag',
  'positongWelfare',
  'userName',
  'userPosition',
  'companyName',
  'companyAddr',
  'userAvatar',
  'copanyAvatar',
  'phone',
] as const satisfies (keyof JobAdFields)[]

endpoint('saveRecruitment', (call) => {
  // The company is taken from the writer's own record and not from the form, so an ad counts for
  // the company its writer belongs to.
  const { id: creId, comId: comid } = personOf(call.text('creId'))
  ads.add({ ...written(call, adFields), creId, comid, recommended: false })
  return ok()
})
endpoint('updateRecruitment', (call) => {
  const { id, creId } = ads.get(call.text('recruitmentId')) ?? gone('该岗位已删除')
  // `refuse` has to leave the handler by throwing, because the removal and the patch below run
  // without a further check.
  if (creId !== call.number('creId')) refuse('只有发布者可以修改或删除')
  if (call.text('flag') === '1') ads.remove(id)
  else ads.patch(id, call.sent(...adFields))
  return ok()
})

endpoint('AdvertiseUserList', (call) => {
  const condition = call.text('condition').trim()
  // Times are compared as text, newest first, which holds as long as every stamp has the same
  // fixed-width format with the year in front.
  const found = resumes
    .where((resume) => holds(condition, resume.name, resume.hopePosition, resume.addr, resume.advantage))
    .toSorted((one, other) => other.updateCreTime.localeCompare(one.updateCreTime))
  const { rows, pages } = pageOf(found, call.number('pageCurrent'))
  return ok({ supplierClass: rows.map((resume) => ({ ...resume, deleted: 0 })), page: { pages } })
})

const resumeFields = [
  'name',
  'sex',
  'birthday',
  'phone',
  'education',
  'addr',
  'hopePosition',
  'hopeSalary',
  'advantage',
  'experience',
  'avatar',
] as const satisfies (keyof ResumeFields)[]

endpoint('saveAdvertiseUser', (call) => {
  const { id: creId } = personOf(call.text('creId'))
  resumes.add({ ...written(call, resumeFields), creId, creTime: stamp(), updateCreTime: stamp() })
  return ok()
})
endpoint('updateAdvertiseUser', (call) => {
  const { id, creId } = resumes.get(call.text('jobUserId')) ?? gone('该简历已删除')
  if (creId !== call.number('creId')) refuse('只有本人可以修改或删除')
  // An edit also renews `updateCreTime`, which lifts the resume to the head of
  // `AdvertiseUserList`; `creTime` stays as it was.
  if (call.text('flag') === '1') resumes.remove(id)
  else resumes.patch(id, { ...call.sent(...resumeFields), updateCreTime: stamp() })
  return ok()
})

const located = (call: Call, company: Stored<StoredCompany>, count: number): BoardCompany => ({
  ...company,
  count,
  importImage: call.withAddresses(company.importImage),
  allImage: call.withAddresses(company.allImage),
})
const pictured = (call: Call, item: NewsItem): NewsItem => ({ ...item, imgUrl: call.withAddresses(item.imgUrl) })

/** The kinds of positions that most of these ads look for. */
function tagsOf(found: readonly JobAd[]): string[] {
  // Ads without a tag are skipped. With tags A, B, B, C the counts are A 1, B 2, C 1 and the
  // result is B, A, C: the sort is stable, so equal counts keep the order in which the tags were
  // first met.
  const counts = new Map<string, number>()
  for (const { positonTag } of found) if (positonTag) counts.set(positonTag, (counts.get(positonTag) ?? 0) + 1)
  return [...counts].toSorted(([, one], [, other]) => other - one).map(([tag]) => tag)
}

endpoint('recruitmentTerraceList', (call) => {
  const board = call.number('id')
  const items = news.where().toReversed()
  // Board 3 gets every news item as an array in `selectAdvertiseMessage`; the other boards get
  // just the newest item there, or undefined when there is no news.
  if (board === 3) {
    const selectAdvertiseMessage = items.map((item) => pictured(call, item))
    return ok({
      recruitmentList: { recruitmentList: [], positionTage: [], selectAdvertiseMessage, advertiseJobuserList: [] },
    })
  }
  // Here `count` is the number of ads a company has and sets the order, while
  // `recruitmentCompanyList` passes the number of its people in the same field.
  const hiring = companies
    .where()
    .map((company) => located(call, company, ads.count({ comid: company.comid })))
    .toSorted((one, other) => Number(other.count) - Number(one.count))
  return ok({
    recruitmentList: {
      recruitmentList: adsWhere(({ recommended }) => recommended),
      positionTage: tagsOf(adsWhere()).slice(0, 9),
      selectAdvertiseMessage: items[0] && pictured(call, items[0]),
      advertiseJobuserList: hiring,
    },
  })
})

/**
 * An unknown company gives an undefined `comid`, which equals that of no stored ad, so the list
 * comes back empty instead of failing.
 */
const adsOf = (company: StoredCompany | undefined) => adsWhere(({ comid }) => comid === company?.comid)

endpoint('recruitmentCompanyList', (call) => {
  const company = companies.get(call.text('id')) ?? gone('该企业不存在')
  return ok({
    recruitmentList: { advertiseCompany: [located(call, company, company.people)], jobList: adsOf(company) },
  })
})
endpoint('companyTag', (call) => {
  const tags = tagsOf(adsOf(companies.get(call.text('id'))))
  return ok({ companyList: tags.map((name, index) => ({ id: index + 1, name })) })
})

const isFor = (position: string) => (ad: Pick<JobAd, 'name' | 'positonTag'>) => holds(position, ad.positonTag, ad.name)

endpoint('recruitPositionListComidTageName', (call) =>
  ok({ recruitmentList: adsOf(companies.get(call.text('id'))).filter(isFor(call.text('positionName'))) }),
)
endpoint('recruitPositionList', (call) =>
  ok({ recruitmentList: { positionList: adsWhere(isFor(call.text('positionName'))) } }),
)

// Insertion order matters: ads and news are read in reverse, so the last seed appears first.
// Resumes are sorted by a time made from `days`, which is taken out and not stored.
seedOnce('recruiting', () => {
  for (const company of boardCompanies) companies.add(company)
  for (const ad of seedAds) ads.add(ad)
  for (const { days, ...resume } of seedResumes) {
    const time = `${dayFromNow(-days)} 10:20:00`
    resumes.add({ ...resume, creTime: time, updateCreTime: time })
  }
  for (const item of seedNews) news.add(item)
})
