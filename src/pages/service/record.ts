import { shallowReactive, watch, type WatchSource } from 'vue'
import { onReturn, usePage } from '@/platform/window'
import { Overtaken, showRefusal, useNewest } from './action'
import { Gone, Refusal } from './request'

export interface LoadedRecord<Value> {
  /** A page may put in place what it has changed itself. */
  value: Value | undefined
  readonly state: 'loading' | 'ready' | 'failed'
  /** What the user reads when the record can't be loaded. */
  readonly problem: string
  load: () => Promise<void>
}

/**
 * The record of a detail or edit page. Show the page's content within `LoadState`, so that nothing can be saved or
 * deleted before the record has arrived.
 */
export function useRecord<Value>(
  fetch: () => Promise<Value>,
  options: {
    watch?: WatchSource | WatchSource[]
    refreshOnShow?: boolean
  } = {},
): LoadedRecord<Value> {
  const page = usePage()
  const newest = useNewest()
  /** What shows belongs to an earlier choice, such as another month. */
  let outdated = false
  let stopWaiting = () => {}

  const record = shallowReactive({
    value: undefined as Value | undefined,
    state: 'loading' as LoadedRecord<Value>['state'],
    problem: '',
    load,
  })

  async function load(): Promise<void> {
    if (record.state === 'failed') record.state = 'loading'
    try {
      const value = await newest(fetch())
      Object.assign(record, { value, state: 'ready' })
      outdated = false
    } catch (error) {
      if (error instanceof Overtaken) return
      // What already shows stays when only its refreshing fails.
      const gone = error instanceof Gone
      if (record.state === 'ready' && !outdated && !gone) return showRefusal(page, error)
      Object.assign(record, { value: undefined, state: 'failed', problem: problemOf(error) })
    }
    stopWaiting()
  }

  function loadOther(): void {
    // A quick answer takes the place of what shows without a blink. After that nothing of it stays, also where a page
    // shows the value beside `LoadState`.
    if (!outdated) stopWaiting = page.later(() => Object.assign(record, { value: undefined, state: 'loading' }), 300)
    outdated = true
    void load()
  }

  if (options.watch) watch(options.watch as WatchSource[], loadOther)
  if (options.refreshOnShow) onReturn(() => void load())
  void load()
  return record
}

/** What stands where something can't be loaded. Anything but a refusal is a fault of the app, and is reported too. */
export function problemOf(error: unknown): string {
  if (error instanceof Refusal) return error.message
  reportError(error)
  return '加载失败'
}
