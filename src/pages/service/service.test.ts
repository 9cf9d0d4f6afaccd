// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { clearStore, readStore, writeStore } from '@/platform/store'
import { getUserStorageSync, type ServerUserRecord, setUserStorage, upDateUserStorage } from './currentUser'
import { dayOf, daysBefore, formatDate } from './dates'
import { getOfficialUrl, getUrl } from './endpoints'
import { isMyself } from './people'
import { ask, askOfficial, Gone, judge, onlyZero, Refusal, saysDone } from './request'
import { officialIp } from './service'
import { objectName } from './upload'

const user = { id: 7, name: '林小雨', avatar: '/static/a.png', isLocation: null } as ServerUserRecord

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
  const moments = [new Date(2026, 5, 1, 0, 30), new Date(2026, 5, 1, 23, 30)].map((moment) => moment.toISOString())
  for (const time of [...moments, '2026-06-01 00:00:00', '2026-06-01']) expect(dayOf(time), time).toBe('2026-06-01')
})

describe('the current user', () => {
  it('is stored from the server record', () => {
    setUserStorage(user)
    const record = getUserStorageSync()!
    expect(record).toMatchObject({ user_id: 7, useravatar: '/static/a.png', is_location: '0' })
    expect(record.user_avatar).toBe(`${officialIp}/static/a.png`)
    setUserStorage({ ...user, isLocation: '1', avatar: '' })
    expect(getUserStorageSync()).toMatchObject({ is_location: '1', user_avatar: '' })
  })

  it('is known by name and picture where a record tells no more, however a missing picture is written', () => {
    setUserStorage(user)
    expect([isMyself('林小雨', '/static/a.png'), isMyself('林小雨', ''), isMyself('高翔', '/static/a.png')]).toEqual([
      true,
      false,
      false,
    ])
    setUserStorage({ ...user, avatar: '' })
    for (const missing of ['', 'null', null, undefined]) expect(isMyself('林小雨', missing)).toBe(true)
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
  expect(text(200, { ret: -1 })).toBe('操作失败')
  expect(text(500, '', { failed: { 500: '请联系管理员' } })).toBe('请联系管理员')
  expect(text(502, '')).toBe('网络错误')
  expect(text(414, '')).toBe('内容过长，请精简后再试')
  expect(text(200, '<html>')).toBe('网络错误')
  expect(text(200, 'ERROR', { refused: '设置失败' })).toBe('设置失败')
  expect(text(200, '<html>', { accept: onlyZero, refused: '已经添加' })).toBe('网络错误')
  // The server's text for an outcome may say anything, "操作成功" too.
  const outcome = { ret: 1, msg: '操作成功' }
  expect(text(200, outcome, { accept: onlyZero })).toBe('操作失败')
  expect(text(200, outcome, { accept: onlyZero, refused: '添加失败' })).toBe('添加失败')
  expect(text(200, { ret: 1, msg: '原密码错误' }, { accept: onlyZero, explains: true })).toBe('原密码错误')
  expect(text(200, { ret: -1, msg: '不行' }, { accept: onlyZero, refused: '添加失败' })).toBe('不行')
  for (const body of [{ ret: 0 }, { ret: '2' }, { rows: [] }, [], '', null, true, 1, 'success'])
    expect(text(200, body)).toBe('accepted')
})

it('knows after which refusals something may have been done all the same', () => {
  const unsure = (status: number, body: unknown) => {
    try {
      judge(status, body, { accept: onlyZero })
    } catch (error) {
      return (error as Refusal).unsure
    }
    throw new Error('accepted')
  }
  const others = [unsure(502, 'Bad Gateway'), unsure(200, '<html>'), unsure(200, ''), unsure(200, null)]
  expect(others).toEqual([true, true, true, true])
  const own = [unsure(200, { ret: -1 }), unsure(200, { ret: 1 }), unsure(200, 'ERROR'), unsure(414, '')]
  expect(own).toEqual([false, false, false, false])
})

it('tells who writes much that it may be too much for a server on the way', async () => {
  for (const [answer, message, unsure] of [
    [async () => new Response('', { status: 400 }), '内容过长，请精简后再试', false],
    [() => Promise.reject(new TypeError()), '网络错误，若内容较长请精简后再试', true],
  ] as const) {
    vi.stubGlobal('fetch', answer)
    await expect(ask('loginapi', { phone: '长'.repeat(1000) } as never)).rejects.toMatchObject({ message, unsure })
  }
  vi.unstubAllGlobals()
})

it('sends each parameter that is named, also where the record that it comes from lacks the field', async () => {
  const sent: string[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit = {}) => {
    sent.push(String(body ?? new URL(address).search))
    return new Response('{"ret":0}')
  })
  for (const method of ['GET', 'FORM', 'JSON'] as const)
    await ask('supplierClassUpdate', { id: 5, code: undefined, pid: null } as never, { method } as never)
  expect(sent).toEqual(['?id=5&code=&pid=', 'id=5&code=&pid=', '{"id":5,"code":"","pid":""}'])
  vi.unstubAllGlobals()
})

it('reads an answer that says nothing as a record without fields, and as an empty list', async () => {
  for (const body of ['', 'null', 'true', '{}', '{"ret":"0","result":null}', '{"ret":0,"result":{}}']) {
    vi.stubGlobal('fetch', async () => new Response(body))
    const answer = await ask('loginapi', {} as never)
    expect([answer?.data, Array.from(answer as never)]).toEqual([undefined, []])
    await expect(ask('loginapi', {} as never, { missing: '该用户不存在' })).rejects.toBeInstanceOf(Gone)
  }
  vi.unstubAllGlobals()
})

it('reads missing values and days in one way, however a server writes them', async () => {
  const row = { name: '', post: 'undefined', phone: 'null', day: '2026-03-01 00:00:00', time: '2026-03-01 00:00:30' }
  const days = '2026-03-01 00:00:00,2026-03-02 00:00:00'
  const said = { text: 'null', content: 'null, 2026-03-01 00:00:00', remark: '明天 00:00:00', days }
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ ret: 0, result: [{ ...row, ...said }] })))
  const times = { day: '2026-03-01', time: '2026-03-01 00:00:30' }
  // What is missing stays so: `toStrictEqual` tells it from null.
  const read = { name: null, post: null, phone: null, ...times, ...said }
  expect(await ask('loginapi', {} as never)).toStrictEqual([read])
  // Where an empty text says something, only the words for nothing are tidied.
  const emptyTells = ['name', 'post']
  expect(await ask('loginapi', {} as never, { emptyTells })).toStrictEqual([{ ...read, name: '' }])
  vi.unstubAllGlobals()
})

it('an official-account answer may leave out its code, but for what must say that it is done', async () => {
  const data = { rongYunId: 'a' }
  const answers: [body: unknown, read: unknown, done: unknown][] = [
    [{ code: '200', data }, data, data],
    [{ data }, data, '操作失败'],
    [{ code: 500, msg: '已关闭' }, '已关闭', '已关闭'],
    [null, [], '操作失败'],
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
