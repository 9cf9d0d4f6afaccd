import type { LoadedRecord } from '@/pages/service/record'

export interface Option<Value> {
  text: string
  value: Value
}

type List<Value> = readonly (Option<Value> | (Value & string))[]

/** What can be chosen: a list, or one that `useRecord` loads. Undefined options are still on their way. */
export type Options<Value> = List<Value> | LoadedRecord<List<Value>> | undefined

const isRecord = <Value>(options: Options<Value>): options is LoadedRecord<List<Value>> =>
  Boolean(options && 'state' in options)

/** The options as they stand; undefined until they are there. */
export function optionsOf<Value>(options: Options<Value>): readonly Option<Value>[] | undefined {
  const list = isRecord(options) ? options.value : options
  return list?.map((option) => (typeof option === 'object' ? option : { text: option, value: option }) as Option<Value>)
}

/** The loading that failed, if it did. */
export const failureOf = <Value>(options: Options<Value>): LoadedRecord<List<Value>> | undefined =>
  isRecord(options) && options.state === 'failed' ? options : undefined
