import { Refusal } from '@/pages/service/request'
import { useSendOnce } from '@/pages/service/sendOnce'
import * as api from '../api'
import type { StockFlag, StockFormState } from '../types'

/**
 * Books a document once. One whose answer got lost is looked for among those of the same people and warehouse that
 * weren't there before; when the form has been changed since, the user hears of it before the goods are moved again.
 */
export function useBooking(flag: StockFlag): (form: StockFormState) => Promise<void> {
  const sendOnce = useSendOnce()
  let tried: { form: StockFormState; known: ReadonlySet<string> } | undefined

  const alike = async ({ cangkuid, rukupeopleid, jieshoupeopleid }: StockFormState) => {
    const people = { stockUserId: rukupeopleid, manageId: jieshoupeopleid }
    return (await api.documents(0, flag, 0, { creTime: '', stockId: cangkuid, ...people })).rows ?? []
  }

  async function arrived(): Promise<boolean> {
    if (!tried) return false
    const { form, known } = tried
    for (const { id } of await alike(form)) {
      if (known.has(String(id))) continue
      const { lines } = await api.document(id)
      const quantities = lines.map(({ pnumber }) => Number(pnumber)).join()
      if (quantities === form.rukucommoditynum && names(lines) === form.rukucommodityname) return true
    }
    return false
  }

  return async (form) => {
    const text = JSON.stringify(form)
    await sendOnce(async () => {
      const known = new Set((await alike(form)).map(({ id }) => String(id)))
      tried = { form: JSON.parse(text) as StockFormState, known }
      await api.book(flag, form)
    }, arrived)
    if (JSON.stringify(tried?.form) !== text) throw new Refusal('上次提交的单据已保存，请先到列表核对')
  }
}

const names = (lines: readonly { projectName: string }[]) => lines.map(({ projectName }) => projectName).join()
