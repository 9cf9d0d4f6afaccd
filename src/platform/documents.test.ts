// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { documentName } from './documents'

it('opens office documents from the web only, under a name of their type', () => {
  const stored = 'https://files.example/applytypeUrl/1790000000000a'
  const cases: [name: string, address: string, opened: string | undefined][] = [
    ['验收单#12.PDF', `${stored}.pdf`, '验收单#12.PDF'],
    ['二季度报价...', `${stored}.xlsx?v=1`, '二季度报价....xlsx'],
    ['产品介绍.PPT', `${stored}.ppt`, '产品介绍.PPT'],
    ['安装包.apk', `${stored}.apk`, undefined],
    // The type that the address promises holds, so that nothing else is started under its cover.
    ['安装包.apk', `${stored}.pdf`, '安装包.apk.pdf'],
    ['合同.docx', 'file:///data/合同.docx', undefined],
    ['合同.docx', 'javascript:alert(1)//.docx', undefined],
    ['pdf', stored, undefined],
  ]
  for (const [name, address, opened] of cases) expect(documentName(name, address), name).toBe(opened)
})
