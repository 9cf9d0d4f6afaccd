/*
 * Draws mountain views as SVG text from a single number and answers requests for them. scenery()
 * seeds chance() with its number and takes from it, one after another, the values that place the
 * sun, bend four ranges of hills and plant trees on the nearest one. Nothing else is random, so a
 * number gives the same picture again after a restart, and a browser may keep it for a day.
 */
import { web } from '../../core/http.ts'

/** Skies from top to bottom, then the hills from the farthest to the nearest. */
const times = [
  { sky: ['#4a86c8', '#a9d1ee', '#f5efdc'], hills: ['#9dbdd3', '#6f9bb0', '#47775f', '#2c5640'], sun: '#fffbe6' },
  { sky: ['#33417a', '#c4688c', '#fbb36a'], hills: ['#b7708d', '#7d4f7c', '#4b3763', '#251f40'], sun: '#ffe9b0' },
  { sky: ['#7fb6dc', '#d4e8f0', '#f2f4ea'], hills: ['#bcd3d0', '#93b7a0', '#6a9a68', '#41743f'], sun: '#ffffff' },
  { sky: ['#f08a5d', '#f9c784', '#fdebc8'], hills: ['#d99a7c', '#a96c5f', '#6e4a50', '#3c2e3a'], sun: '#fff6d8' },
]
const [width, height] = [800, 600]

/** Numbers from 0 to 1 that are the same for the same picture. */
function chance(seed: number): () => number {
  let state = seed * 2654435761
  return () => {
    // The addition can push state past 32 bits, but the xor in the next call cuts it back. The >>>
    // 0 below makes the result unsigned, so the quotient is at least 0 and less than 1.
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 3266489917
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32
  }
}

/** A mountain view: each number is another one. */
export function scenery(number: number): string {
  // The order of the next() calls is part of the picture: one more call here would move the sun
  // and change the hills and trees.
  const next = chance(number + 1)
  const { sky, hills, sun } = times[number % times.length]!
  const sunAt = [120 + next() * 560, 130 + next() * 120]
  const layers = hills.map((colour, layer) => {
    const waves = [1, 2.3, 5.1, 11].map((times) => ({ times, from: next() * 7, size: (110 - layer * 14) / times }))
    // y grows downwards: the ranges swing around 260, 348, 436 and 524, and each nearer one is
    // painted over those behind it.
    const edge = (x: number) =>
      260 +
      layer * 88 +
      waves.reduce((sum, { times, from, size }) => sum + size * Math.sin(from + (x / 190) * times), 0)
    const points = Array.from({ length: 81 }, (_, step) => `${step * 10} ${Math.round(edge(step * 10))}`)
    const trees = Array.from({ length: layer === 3 ? 26 : 0 }, () => {
      const [x, tall] = [next() * width, 34 + next() * 46]
      // Trees stand 8 below the ridge, so that no gap shows under them on a slope.
      const foot = edge(x) + 8
      return `M${Math.round(x - tall / 5)} ${Math.round(foot)}l${Math.round(tall / 5)} ${-Math.round(tall)}l${Math.round(tall / 5)} ${Math.round(tall)}Z`
    })
    return `<path fill="${colour}" d="M0 ${height}L${points.join('L')}L${width} ${height}Z${trees.join('')}"/>`
  })
  const stops = sky.map((colour, index) => `<stop offset="${index * 0.4}" stop-color="${colour}"/>`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}"><defs><linearGradient id="sky" x2="0" y2="1">${stops}</linearGradient><radialGradient id="glow"><stop stop-color="${sun}" stop-opacity=".8"/><stop offset="1" stop-color="${sun}" stop-opacity="0"/></radialGradient></defs><rect width="${width}" height="${height}" fill="url(#sky)"/><circle cx="${sunAt[0]}" cy="${sunAt[1]}" r="170" fill="url(#glow)"/><circle cx="${sunAt[0]}" cy="${sunAt[1]}" r="34" fill="${sun}"/>${layers.join('')}</svg>`
}

// parseInt() stops at the dot: "6.svg" gives 6, and 6 % 4 picks the third sky.
web.get('/admin/scenery/:id{[0-9]+\\.svg}', (context) => {
  context.header('Content-Type', 'image/svg+xml')
  context.header('Cache-Control', 'max-age=86400')
  return context.body(scenery(Number.parseInt(context.req.param('id'))))
})

/** The cover above a member's posts lies in the bucket of every installation. */
web.get('/bucket/Wenvoraimg/pengyouquan.png', (context) => {
  // The path ends in .png, but the body is SVG, so the type has to say so.
  context.header('Content-Type', 'image/svg+xml')
  return context.body(scenery(4))
})
