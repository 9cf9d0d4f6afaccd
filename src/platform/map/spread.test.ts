/*
 * Gives `spread` crowds that all want one spot, with things 60 wide and 70 high: first with ample
 * room, then within bounds, then with too little room.
 */
import { expect, it } from 'vitest'
import { spread } from './spread'

it('moves only what would cover another, and never far', () => {
  const office = { x: 100, y: 100 }
  const places = [office, { x: 500, y: 100 }, ...Array.from({ length: 30 }, () => office)]
  const spots = spread(places, 60, 70).map((spot) => spot!)
  expect(spots.slice(0, 2)).toEqual(places.slice(0, 2))
  spots.forEach((one, index) => {
    expect(Math.hypot(one.x - places[index]!.x, one.y - places[index]!.y)).toBeLessThan(300)
    for (const other of spots.slice(index + 1)) {
      expect(Math.abs(one.x - other.x) >= 60 || Math.abs(one.y - other.y) >= 70).toBe(true)
    }
  })
})

it('keeps them within bounds where these have room', () => {
  const isWithin = ({ x, y }: { x: number; y: number }) => x >= 30 && x <= 150 && y >= 40 && y <= 110
  const corner = { x: 0, y: 5 }
  // Half steps from the corner reach x of 30, 90 and 150 and y of 40 and 110: six spots for five
  // things.
  const spots = spread([corner, corner, corner, corner, corner], 60, 70, isWithin)
  expect(spots.every((spot) => spot && isWithin(spot))).toBe(true)
})

it('leaves out those of a crowd who find no room', () => {
  const office = Array.from({ length: 1000 }, () => ({ x: -20, y: 10 }))
  const spots = spread(office, 60, 70).filter(Boolean)
  // The search reaches five sizes to each side, so at most 11 × 11 = 121 fit around one place.
  expect(spots.length).toBeGreaterThan(100)
  expect(spots.length).toBeLessThan(150)
  expect(new Set(spots.map((spot) => JSON.stringify(spot))).size).toBe(spots.length)
})
