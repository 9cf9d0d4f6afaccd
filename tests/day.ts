/**
 * All journeys begin on the same day, as what a month or a week holds depends on it. `DAY=2027-01-01 npx playwright test`
 * tries another. Servers and pages follow their test.
 */
process.env.AHEAD ??= String(Date.parse(`${process.env.DAY ?? '2026-12-29'}T10:00+08:00`) - Date.now())
export const ahead = Number(process.env.AHEAD)

/** Also runs on pages, so it brings all that it needs. */
export function putClock(ahead: number): void {
  const Real = Date
  const now = () => Real.now() + ahead
  globalThis.Date = new Proxy(Real, {
    construct: (_, values, type) => Reflect.construct(Real, values.length ? values : [now()], type) as Date,
    apply: () => new Real(now()).toString(),
    get: (_, key) => (key === 'now' ? now : Reflect.get(Real, key)),
  })
}

putClock(ahead)
