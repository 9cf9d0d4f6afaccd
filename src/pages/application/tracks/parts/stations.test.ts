import { expect, it, vi } from 'vitest'
import type { TrajectoryPoint } from '../types'
import { personDay } from './dayTrack'
import { clockOf, isPlaced, stationOf } from './stations'

const point: TrajectoryPoint = {
  lat: '31.23',
  lng: 121.47,
  position: '人民大道',
  time: '2026-03-05 09:30:12',
  tm: '途经',
}

const fetchPersonDay = vi.hoisted(() => vi.fn())
vi.mock('../api', () => ({ fetchPersonDay }))

it("reads a day's state as a number or a text, and no track without state and points", async () => {
  for (const [warning, banner, list] of [
    [0, '轨迹完整', [point]],
    ['轨迹不全', '轨迹不全', []],
    [null, '', [point]],
    [null, '当天没有轨迹', []],
  ] as const) {
    fetchPersonDay.mockResolvedValue({ msg: '', result: { warning, list } })
    const { stations, ...day } = await personDay('3', '2026-03-05', { name: '', avatar: '' })
    expect([day.banner, stations.length]).toEqual([banner, list.length])
  }
})

it('tells stops and lost signals from the points between them', () => {
  const cases: [Partial<TrajectoryPoint>, object][] = [
    [{}, { mark: undefined, text: '途经', note: '' }],
    [{ stoptime: '停留1小时' }, { mark: 'stop', text: '停留1小时', note: '' }],
    [
      { line: 1, uLtip: '信号丢失' },
      { mark: 'lost', text: '信号丢失', note: '途经' },
    ],
    [
      { line: 1, uLtip: '', stoptime: '停留1小时' },
      { mark: 'lost', text: '', note: '途经' },
    ],
    // Only the number marks a lost signal.
    [
      { line: '1', tm: null },
      { mark: undefined, text: '', note: '' },
    ],
    [{ position: null }, { address: null }],
    [{ position: undefined }, { address: undefined }],
  ]
  for (const [change, told] of cases) {
    expect(stationOf({ ...point, ...change })).toMatchObject({ clock: '09:30', lat: 31.23, ...told })
  }
})

it('reads the hour in every form in which servers send it', () => {
  const moment = new Date(2026, 2, 5, 9, 5)
  for (const time of [moment.getTime(), String(moment.getTime()), moment.toISOString(), '2026/03/05 09:05']) {
    expect(clockOf(time)).toBe('09:05')
  }
  for (const time of [undefined, null, '', 'null']) expect(clockOf(time)).toBe('')
})

it('keeps points without a position off the map', () => {
  for (const lat of ['', null, undefined, 'x']) expect(isPlaced(stationOf({ ...point, lat } as never))).toBe(false)
  expect(isPlaced(stationOf({ ...point, lat: 0, lng: 0 }))).toBe(false)
  expect(isPlaced(stationOf(point))).toBe(true)
})
