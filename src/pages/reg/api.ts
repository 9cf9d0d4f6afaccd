import { ask, onlyZero, request } from '@/pages/service/request'
import type { Joiner, NewCompany } from './types'

/** Sends an SMS code; answers what the user reads. Other numbers than 200 refuse. */
export async function sendSmsCode(phone: string): Promise<string> {
  const accept = (body: { code?: number | string }) => Number(body.code) === 200
  return (await request('getRandomNum', { phone }, { accept, explains: true })).message
}

const unknownError = '未知错误,请联系管理员...'

export const createCompany = (company: NewCompany) =>
  request(
    'companycreate',
    { ...company, smstoken: '' },
    { accept: onlyZero, refused: unknownError, failed: unknownError },
  )

/** Whether a company has this invitation code. */
export async function companyExists(comId: string): Promise<boolean | undefined> {
  const answer = await ask('getcheckCompany', { comId })
  return { 0: true, 1: false }[Number(answer?.data?.result ?? NaN)]
}

export function joinCompany(joiner: Joiner & { company: string }): Promise<unknown> {
  const { name, phone, yanzhenma, password, weixinid, company } = joiner
  const values = { name, phone, code: yanzhenma, company_account: company, password }
  return weixinid
    ? request('getjoinCompanyWx', { ...values, wxToken: weixinid }, { accept: onlyZero, explains: true })
    : request('getjoinCompany', values, { accept: onlyZero, explains: true })
}

/** Asks to join without a code of one's own: the company sends the account. */
export const applyToCompany = (name: string, phone: string, company: string) =>
  request('getjoinCompany', { name, phone, company_account: company }, { accept: onlyZero, explains: true })

export const isPhone = (text: string) => /^1[3456789]{1}\d{9}$/.test(text)
