// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { clearStore, readStore, writeStore } from '@/platform/store'
import { getUserStorageSync, type ServerUserRecord, setUserStorage, upDateUserStorage } from './currentUser'
import { daysBefore, formatDate } from './dates'
import { getOfficialUrl, getUrl } from './endpoints'
import { askOfficial, judge, notError, Refusal, saysDone } from './request'
import { officialIp } from './service'
import { objectName } from './upload'

const user = { id: 7, name: '林小雨', avatar: '/static/a.png', isLocation: '' } as ServerUserRecord

beforeEach(clearStore)

it('finds endpoint addresses by their exact name', () => {
  const addresses = {
    loginapi: `${officialIp}/system/app/login`,
    Notice: `${officialIp}/system/notice/detailNotice`,
    notice: undefined,
    companyList: `${officialIp}/system/tax/companyList`,
    uploadUserInfo: `${officialIp}/system/appuser/update`,
    supplierDetial: undefined,
    toString: undefined,
    '': 'url is undifount',
  }
  for (const [name, address] of Object.entries(addresses)) expect(getUrl(name), name).toBe(address)
  expect(getUrl('yaoqing')).not.toContain(officialIp)
  expect(getOfficialUrl('getUserToken')).toMatch(/\/officialaccount\/toolService\/getUserToken$/)
  expect(getOfficialUrl('getRongToken')).toBe(getUrl('getRongToken'))
})

it('writes dates by their pattern', () => {
  const date = new Date(2024, 2, 5, 15, 8, 9)
  const texts = { 'yyyy-MM-dd': '2024-03-05', 'hh:mm': '15:08', yy年M月d日: '24年3月5日', 'hh hh': '15 hh', MMM: '03' }
  for (const [pattern, text] of Object.entries(texts)) expect(formatDate(date, pattern)).toBe(text)
  expect(daysBefore('2024-12-31', 91)).toBe('2024-10-01')
  expect(daysBefore('2024-01-15', 91)).toBe('2023-10-16')
})

describe('the current user', () => {
  it('is stored from the server record', () => {
    setUserStorage(user)
    const record = getUserStorageSync()!
    expect(record).toMatchObject({ user_id: 7, useravatar: '/static/a.png', is_location: '0' })
    expect(record.user_avatar).toBe(`${officialIp}/static/a.png`)
    setUserStorage({ ...user, isLocation: '1' })
    expect(getUserStorageSync()!.is_location).toBe('1')
  })

  it('drops foreign fields on an update, and reads an empty record as nobody', () => {
    setUserStorage(user)
    upDateUserStorage({ ...getUserStorageSync()!, signa_ture: '新', extra: 1 } as never)
    expect(getUserStorageSync()).toMatchObject({ signa_ture: '新' })
    expect(readStore<object[]>('userInfo')![0]).not.toHaveProperty('extra')
    for (const stored of [[], [{}], 'x', null]) {
      writeStore('userInfo', stored)
      expect(getUserStorageSync()).toBeUndefined()
    }
  })
})

it('judges which answers are refused, and with which text', () => {
  const text = (status: number, body: unknown, options = {}) => {
    try {
      judge(status, body, options)
      return 'accepted'
    } catch (error) {
      return (error as Refusal).message
    }
  }
  expect(text(200, { ret: '-1', msg: '不行' })).toBe('不行')
  expect(text(200, { ret: -1 })).toBe('网络错误')
  expect(text(500, '', { failed: { 500: '请联系管理员' } })).toBe('请联系管理员')
  expect(text(414, '')).toBe('网络错误')
  expect(text(200, '<html>')).toBe('网络错误')
  expect(text(200, { code: 500, message: '太频繁' }, { accept: (body: { code: number }) => body.code === 200 })).toBe(
    '太频繁',
  )
  expect(text(200, 'ERROR', { accept: notError, refused: '设置失败' })).toBe('设置失败')
  expect(text(200, '<html>', { accept: notError, refused: '已经添加' })).toBe('网络错误')
  expect(text(200, 'SUCCESS', { accept: notError })).toBe('accepted')
  for (const body of [{ ret: 0 }, { ret: '2' }, { rows: [] }, [], '', null]) expect(text(200, body)).toBe('accepted')
})

it('an official-account answer may leave out its code, but for what must say that it is done', async () => {
  const data = { rongYunId: 'a' }
  const answers: [body: unknown, read: unknown, done: unknown][] = [
    [{ code: '200', data }, data, data],
    [{ data }, data, '网络错误'],
    [{ code: 500, msg: '已关闭' }, '已关闭', '已关闭'],
    [null, undefined, '网络错误'],
  ]
  for (const [body, read, done] of answers) {
    vi.stubGlobal('fetch', async () => new Response(JSON.stringify(body)))
    const ask = (options = {}) =>
      askOfficial('getRongToken', { accountId: 1 }, options).catch(({ message }: Refusal) => message)
    expect([await ask(), await ask({ accept: saysDone })]).toEqual([read, done])
  }
  vi.unstubAllGlobals()
})

it('names every stored file differently, in names that break no list and no address', () => {
  vi.useFakeTimers()
  const names = Array.from({ length: 200 }, () => objectName('image.jpg'))
  vi.useRealTimers()
  expect(new Set(names).size).toBe(200)
  expect(names[0]).toMatch(/^\d{13}image\.jpg$/)
  expect(objectName('a&b, 1#?.docx')).toMatch(/^\d{13}a＆b，_1＃？\.docx$/)
  expect(objectName('photo.v2.png', 'chatMedia')).toMatch(/^photo\.v2\d{13}\.png$/)
  expect(objectName('计划.docx', 'chatDocument')).toMatch(/^\d{13}\.计划\.docx$/)
})
