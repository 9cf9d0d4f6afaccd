import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, request } from '@/pages/service/request'
import { emptyJobAd, emptyResume } from './parts/fields'
import type { Board, JobAd, JobAdFields, Resume, ResumeFields } from './types'

const added = { accept: onlyZero, refused: '添加失败' }
const changed = { accept: onlyZero, refused: '修改失败' }
const author = () => currentUser().user_id

export const jobAds = pagedEndpoint('recruitmentList', {
  page: 'currentPage',
  pages: 'result.recruitmentList.page.pages',
  rows: 'result.recruitmentList.recruitmentList',
  lastIsCount: true,
})

const changeOfAd = ({ id, messageId }: JobAd, flag: 0 | 1) => ({
  creId: author(),
  flag,
  recruitmentId: id,
  recruitmentMessageId: messageId,
})

/** Adds an ad, or changes the given one. */
export const saveJobAd = (fields: JobAdFields, ad?: JobAd) =>
  ad
    ? request('updateRecruitment', { ...fields, ...changeOfAd(ad, 0) }, changed)
    : request('saveRecruitment', { ...fields, creId: author(), comid: currentUser().com_Id }, added)

export const removeJobAd = (ad: JobAd) => request('updateRecruitment', { ...emptyJobAd, ...changeOfAd(ad, 1) })

export const resumes = pagedEndpoint('AdvertiseUserList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.supplierClass',
  lastIsCount: true,
})

export const saveResume = (fields: ResumeFields, resume?: Resume) =>
  resume
    ? request('updateAdvertiseUser', { ...fields, creId: author(), flag: 0, jobUserId: resume.id })
    : request('saveAdvertiseUser', { ...fields, creId: author() })

export function removeResume({ id }: Resume) {
  const { phone: _, ...fields } = emptyResume
  return request('updateAdvertiseUser', { ...fields, creId: author(), flag: 1, jobUserId: id })
}

async function boardOf(id: 1 | 2 | 3) {
  const board: Partial<Board> = (await ask('recruitmentTerraceList', { id }))?.recruitmentList ?? {}
  return { ...board, news: [board.selectAdvertiseMessage ?? []].flat() }
}

/** The hot posts (1) or hot companies (2): ads, and what stands above them. */
export async function board(id: 1 | 2) {
  const { recruitmentList, positionTage = [], advertiseJobuserList = [], news } = await boardOf(id)
  return { rows: recruitmentList, pages: 1, tags: positionTage, companies: advertiseJobuserList, news: news[0] }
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
