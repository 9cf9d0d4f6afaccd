import { useListedOnce } from '@/pages/service/sendOnce'
import { joinedNames } from '../../parts/joined'
import * as api from '../api'
import type { CapitalFlowItem } from '../types'
import type { FlowKind } from './book'

interface DayItems {
  time: string
  items: Pick<CapitalFlowItem, 'name' | 'money'>[]
}

/** Adds items to a day, once each: those whose answer got lost stand in the day's list. */
export function useItemAdder({ flag }: FlowKind): (sent: DayItems) => Promise<void> {
  let day = ''
  const add = useListedOnce({
    send: ({ time, items }: DayItems) => api.addItems(time, flag, items),
    read: () => api.items(day, flag),
    searched: true,
    same: (row, { items: [first] }) =>
      Number(row.money) === Number(first!.money) && row.name === joinedNames([first!.name]),
  })
  return (sent) => {
    day = sent.time
    return add(sent)
  }
}
