import { useRecord } from '@/pages/service/record'
import * as api from './api'
import type { PostFlag } from './types'

/** The categories of a kind as options, to which any member adds. */
export const useCategories = (flag: PostFlag) =>
  useRecord(async () => (await api.categories(flag))?.map(({ id, name }) => ({ text: name, value: id })) ?? [], {
    refreshOnShow: true,
  })
