import { numberProblem } from '@/components/form/numbers'
import { written } from '@/pages/service/texts'
import type { OfferedCommodity, StockFlag, StockFormState, StockLine } from '../types'

/** Screws cost less than a fen. */
export const priceDecimals = 4
/** Film comes by the metre, screws by the kilogram. */
export const quantityDecimals = 3

/** How many of a commodity one line may name: no more goes out than there is. */
export const mostOf = ({ projectNum }: { projectNum: number | string }, flag: StockFlag): number =>
  flag ? Math.floor(Number(projectNum) || 0) : 99999

export const newLine = (row: OfferedCommodity): StockLine => ({
  id: row.id,
  name: row.projectName,
  projectSpec: row.projectSpec,
  projectModel: row.projectModel,
  projectAddr: row.projectAddr,
  stockName: written(row.stockName) || '无',
  projectNum: row.projectNum,
  numberValue: 0,
  rukuprice: '',
  checked: true,
})

/** What is wrong with a line. Nothing is guessed: "1,5" is no price. */
export function lineProblem(line: StockLine, flag: StockFlag): string | undefined {
  const { numberValue, rukuprice } = line
  const wrong = numberProblem(String(numberValue), { decimals: quantityDecimals })
  if (wrong || !Number(numberValue)) return '请输入入库数量！'
  if (Number(numberValue) > mostOf(line, flag)) return '库存不足'
  const priced = flag === 1 || (rukuprice && !numberProblem(rukuprice, { decimals: priceDecimals }))
  return priced ? undefined : '请输入商品入库单价！'
}

/** The confirmed lines as the form holds and sends them: one text for each field. */
export const joinLines = (lines: readonly StockLine[]): Partial<StockFormState> => ({
  rukucommodityList: [...lines],
  rukucommodityname: lines.map(({ name }) => name).join(),
  rukucommodityid: lines.map(({ id }) => id).join(),
  rukucommoditynum: lines.map(({ numberValue }) => Number(numberValue)).join(),
  rukucommodityprice: lines.map(({ rukuprice }) => rukuprice).join(),
})
