/*
 * Runs the same ownership scenario against the ad endpoints and the resume endpoints. Both records
 * are saved through `ask`, and each is read back by searching for its distinctive name, so seeded
 * records stay out of the comparison.
 */
import { expect, it } from 'vitest'
import { ask } from '../core/index.ts'
import './recruiting.ts'

const [writer, stranger] = [3, 51]

it('changes and deletes an ad or a resume only for who wrote it', async () => {
  await ask('saveRecruitment', { name: '夜班理货员', creId: writer })
  await ask('saveAdvertiseUser', { name: '夜班求职者', creId: writer })
  const ads = async () =>
    (await ask('recruitmentList', { condition: '夜班理货员' })).result.recruitmentList.recruitmentList
  const resumes = async () => (await ask('AdvertiseUserList', { condition: '夜班求职者' })).result.supplierClass

  for (const [endpoint, id, read] of [
    ['updateRecruitment', 'recruitmentId', ads],
    ['updateAdvertiseUser', 'jobUserId', resumes],
  ] as const) {
    const [record] = await read()
    const named = { [id]: record.id, name: record.name }
    for (const flag of [0, 1]) {
      expect(await ask(endpoint, { ...named, phone: '110', flag, creId: stranger })).toMatchObject({ ret: -1 })
    }
    // The strict comparison with the first read proves that neither refused call, edit or delete,
    // changed a field.
    expect(await read()).toEqual([record])
    expect(await ask(endpoint, { ...named, flag: 1, creId: writer })).toMatchObject({ ret: 0 })
    expect(await read()).toEqual([])
  }
})
