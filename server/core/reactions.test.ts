/*
 * Runs comments and likes through one shared kind, passing ids both as numbers and as strings,
 * since both are turned into numbers before they are compared.
 */
import { expect, it } from 'vitest'
import { reactions } from './index.ts'

const notices = reactions('testNotices')
/**
 * Names and post expected below are looked up in the people records with these ids.
 */
const [admin, staff] = [1, 3]

it('keeps comments apart by their record, and lets only their authors take them back', () => {
  const own = notices.comment(7, staff, '收到')
  notices.comment(8, admin, '请查收')
  expect(notices.comments('7')).toMatchObject([{ name: '林小雨', post: '销售代表', content: '收到' }])
  expect(() => notices.removeComment(own.id, admin)).toThrow('只能删除自己的评论')
  notices.removeComment(String(own.id), String(staff))
  expect(notices.comments(7)).toEqual([])
  expect(() => notices.comment(7, staff, '')).toThrow()
})

it('counts one like for each person, set by a value or turned over', () => {
  notices.like(7, staff, true)
  notices.like(7, staff, true)
  notices.like(7, admin)
  expect(notices.likes(7).map(({ name }) => name)).toEqual(['林小雨', '陈晓岚'])
  // The second call without a value finds the like and removes it; the `false` after it finds none
  // and changes nothing.
  notices.like(7, admin)
  notices.like(7, admin, false)
  expect([notices.likedBy(7, admin), notices.likedBy('7', '3')]).toEqual([false, true])
  notices.forget(7)
  expect(notices.likes(7)).toEqual([])
})
