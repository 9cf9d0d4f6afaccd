import { type Call, gone, records, refuse, type Stored } from '../core/index.ts'

/** A class of suppliers, customers, commodities or the like. Classes nest to any depth. */
export interface Class {
  comId: number
  /** The class above; 0 at the top. */
  pid: number
  name: string
  /** Its place among its neighbours, as typed. */
  code: string
}

/** Requests name classes alike, whatever is filed in them. */
type Added = 'comid' | 'pid' | 'supplierClassName' | 'code'
type Changed = 'supplierClassId' | 'supplierClassName' | 'code' | 'flag'

/** Names of classes with those below them, for seed records. */
interface Names {
  [name: string]: Names
}

/** Compares order numbers, which people type freely. */
export const inOrder = (one: string, other: string) => (Number(one) || 0) - (Number(other) || 0)

const named = (name: string) => name.trim() || refuse('请输入分类名称')

/** One tree of classes; `holds` tells whether something is filed in a class, which then can't be removed. */
export function classes(kind: string, holds: (id: number) => boolean = () => false) {
  const all = records<Class>(kind)

  /** The classes directly below one, in their order; the top level for 0. */
  const below = (comId: number, pid: number): Stored<Class>[] =>
    all.where({ comId, pid }).toSorted((one, other) => inOrder(one.code, other.code))

  /** A class with everything below it, for lists that a class filters. */
  function within(id: number): Set<number> {
    const ids = new Set([id])
    // A set also goes through what joins it on the way.
    for (const above of ids) for (const { id } of all.where({ pid: above })) ids.add(id)
    return ids
  }

  /** Adds a whole tree and tells the ids by name. */
  function plant(comId: number, names: Names, pid = 0): Record<string, number> {
    const ids: Record<string, number> = {}
    Object.entries(names).forEach(([name, inside], index) => {
      ids[name] = all.add({ comId, pid, name, code: String(index + 1) }).id
      Object.assign(ids, plant(comId, inside, ids[name]))
    })
    return ids
  }

  return {
    all,
    below,
    within,
    plant,
    add: (call: Call<Added>): Stored<Class> =>
      all.add({
        comId: call.number('comid'),
        pid: call.number('pid'),
        name: named(call.text('supplierClassName')),
        code: call.text('code'),
      }),
    /** Renames a class, or removes it with `flag` 1. */
    change(call: Call<Changed>): void {
      const { id } = all.get(call.text('supplierClassId')) ?? gone('该分类不存在')
      if (call.text('flag') !== '1') {
        all.patch(id, { ...call.sent('code'), name: named(call.text('supplierClassName')) })
      } else if (all.find({ pid: id }) || holds(id)) refuse('该分类正在使用，不能删除')
      else all.remove(id)
    },
  }
}
