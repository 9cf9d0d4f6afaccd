import { type Addition, useStoreOnce } from '@/pages/service/storeOnce'
import * as api from '../api'
import type { CapitalFlowItem, FlowFlag } from '../types'
import type { FlowKind } from './book'

type NewItem = Pick<CapitalFlowItem, 'name' | 'money'>
interface DayItems {
  time: string
  items: NewItem[]
}

export const itemStore = (flag: FlowFlag): Addition<DayItems, CapitalFlowItem, NewItem> => ({
  add: ({ time, items }) => api.addItems(time, flag, items),
  listed: {
    rows: ({ time }) => api.items(time, flag),
    shows: ({ name, money }) => ({ name, money }),
    each: ({ items }) => items,
  },
})

/** Adds items to a day, once each: those whose answer got lost stand in the day's list. */
export const useItemAdder = ({ flag }: FlowKind) => useStoreOnce(itemStore(flag))
