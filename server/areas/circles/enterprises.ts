/*
 * Holds the register of enterprises, lists them from the last added to the first and takes new
 * ones, for which only a name is required. The register is exported so that the seeds can fill it.
 */
import type { Enterprise } from '../../../src/pages/quanzih5/types.ts'
import { endpoint, ok, records, refuse } from '../../core/index.ts'

export const enterprises = records<Omit<Enterprise, 'id'>>('circleEnterprises')

const newest = 5

// Flag 0 asks for the short list of the last five; other values get them all.
endpoint('selectQuanBussiness', (call) => {
  const all = enterprises.where().toReversed()
  const found = call.text('flag') === '0' ? all.slice(0, newest) : all
  return ok(found.map((one) => ({ ...one, avatar: call.withAddresses(one.avatar) })))
})

endpoint('addBusiness', (call) => {
  const name = call.text('busName').trim()
  if (!name) refuse('请输入企业名称')
  enterprises.add({
    name,
    trade: call.text('trade'),
    phone: call.text('phone'),
    addr: call.text('addr'),
    addrDetial: call.text('addrDetial'),
    business: call.text('business'),
    describer: call.text('describer'),
    avatar: call.text('avatar'),
  })
  return ok()
})
