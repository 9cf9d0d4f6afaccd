/*
 * Reads and writes the job board: ads and resumes page by page, the boards with their news, and
 * the ads of a company, a tag or a position. The two stores serve the forms: a record is first
 * looked up again in the lists, then added or changed under the current user's id. Only records
 * whose `creId` is the current user's can be opened for a change.
 */
import { currentUser } from '@/pages/service/currentUser'
import { allRows, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import { emptyJobAd, emptyResume } from './parts/fields'
import type { Board, JobAd, JobAdFields, OnBoard, Resume, ResumeFields } from './types'

const added = { accept: onlyZero, refused: '添加失败' }
const changed = { accept: onlyZero, refused: '修改失败' }
/**
 * A function, so that each request takes the user of that moment and not the one at load time.
 */
const author = () => currentUser().user_id

export const jobAds = pagedEndpoint('recruitmentList', {
  page: 'currentPage',
  pages: 'result.recruitmentList.page.pages',
  rows: 'result.recruitmentList.recruitmentList',
  lastIsCount: true,
})

/**
 * Both ids come from the stored ad, since the fields of a form hold neither.
 */
const changeOfAd = ({ id, messageId }: JobAd, flag: 0 | 1) => ({
  creId: author(),
  flag,
  recruitmentId: id,
  recruitmentMessageId: messageId,
})

/**
 * The fields go out blank: the two ids name the ad, and `flag` 1 deletes it.
 */
export const removeJobAd = (ad: JobAd) => request('updateRecruitment', { ...emptyJobAd, ...changeOfAd(ad, 1) })

export const resumes = pagedEndpoint('AdvertiseUserList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.supplierClass',
  lastIsCount: true,
})

export function removeResume({ id }: Resume) {
  // `phone` is optional in this request, and a deletion leaves it out instead of sending it blank.
  const { phone: _, ...fields } = emptyResume
  return request('updateAdvertiseUser', { ...fields, creId: author(), flag: 1, jobUserId: id })
}

const isOwn = ({ creId }: OnBoard) => sameId(creId, author())

/** Only the lists tell of a record as it is now; one that isn't found there stays as the page below knew it. */
async function newest<Stored extends OnBoard & { name: string }>(
  before: Stored | undefined,
  listed: (before: Stored) => Promise<Stored | undefined>,
): Promise<Stored | undefined> {
  if (!before) return undefined
  // Checked on the record at hand, so somebody else's is refused before any list is fetched.
  if (!isOwn(before)) throw new Refusal('只能修改自己发布的信息')
  return (await listed(before)) ?? before
}

/**
 * The name serves as the search text and narrows the list; `listedAd` then decides by id, because
 * several ads can share a name.
 */
const ownAds = async (condition: string) =>
  (await allRows((page) => jobAds(page, { condition, flag: '' }))).filter(isOwn)
export const listedAd = async ({ id, name }: JobAd) => (await ownAds(name)).find((ad) => sameId(ad.id, id))

const ownResumes = async (condition: string) => (await allRows((page) => resumes(page, { condition }))).filter(isOwn)
export const listedResume = async ({ id, name }: Resume) =>
  (await ownResumes(name)).find((resume) => sameId(resume.id, id))

/** For a new ad, or the one that is changed. */
export function jobAdStore(before?: JobAd): RecordStore<JobAdFields, JobAd> {
  return {
    read: () => newest(before, listedAd),
    add: (fields) => request('saveRecruitment', { ...fields, creId: author(), comid: currentUser().com_Id }, added),
    // Works only in a store made with `before`: both ids are taken from it, and the id passed in
    // is ignored.
    change: (_, fields) => request('updateRecruitment', { ...fields, ...changeOfAd(before!, 0) }, changed),
    listed: { rows: ({ name }) => ownAds(name), shows: (ad) => ad },
  }
}

/** For a new resume, or the one that is changed. */
export function resumeStore(before?: Resume): RecordStore<ResumeFields, Resume> {
  return {
    read: () => newest(before, listedResume),
    add: (fields) => request('saveAdvertiseUser', { ...fields, creId: author() }),
    change: (jobUserId, fields) => request('updateAdvertiseUser', { ...fields, creId: author(), flag: 0, jobUserId }),
    listed: { rows: ({ name }) => ownResumes(name), shows: (resume) => resume },
  }
}

async function boardOf(id: 1 | 2 | 3) {
  const board: Partial<Board> = (await ask('recruitmentTerraceList', { id }))?.recruitmentList ?? {}
  // One item, a list or nothing all become a flat list: an item gives [item], [a, b] stays [a, b],
  // and a missing value gives [].
  return { ...board, news: [board.selectAdvertiseMessage ?? []].flat() }
}

/** The hot posts (1) or hot companies (2): ads, and what stands above them. */
export async function board(id: 1 | 2) {
  // A board comes whole in one answer, hence the single page. `news` is undefined if the board has
  // none.
  const { recruitmentList, positionTage, advertiseJobuserList, news } = await boardOf(id)
  return {
    rows: recruitmentList,
    pages: 1,
    tags: positionTage ?? [],
    companies: advertiseJobuserList ?? [],
    news: news[0],
  }
}

export const news = async () => (await boardOf(3)).news

/** A company with its ads. */
export async function company(id: Id) {
  const answer = (await ask('recruitmentCompanyList', { id }))?.recruitmentList
  return { rows: answer?.jobList, pages: 1, companies: answer?.advertiseCompany ?? [] }
}

export const companyTags = async (id: Id) => (await ask('companyTag', { id }))?.companyList

export const adsOfTag = async (id: Id, positionName: string) =>
  (await ask('recruitPositionListComidTageName', { id, positionName }))?.recruitmentList

export const adsOfPosition = async (positionName: string) =>
  (await ask('recruitPositionList', { positionName }))?.recruitmentList?.positionList
