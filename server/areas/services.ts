/*
 * Answers the company services pages with providers by category and city, and with one provider's
 * details. Both go through recordOf, which maps a stored provider to the field names the app
 * expects.
 */
import type { ServiceProvider } from '../../src/pages/application/pay/types.ts'
import { type Call, endpoint, menuEntry, ok, personOf, type Stored } from '../core/index.ts'
import { isFriend } from '../registers/friends.ts'
import { type Provider, providers } from '../registers/providers.ts'

menuEntry('services', { name: '企业服务', icon: 'store', requestAddr: '/pages/application/pay/pay_home' })

const recordOf = (call: Call, provider: Stored<Provider>): ServiceProvider => ({
  id: provider.id,
  name: provider.name,
  userName: provider.contact,
  companyAddr: provider.address,
  icon: provider.icon,
  tag: provider.tags.join('|'),
  strat: provider.stars ?? '',
  money: provider.price,
  iPhone: provider.phone,
  imgUrl: call.withAddresses(provider.offer),
})

endpoint('serverMenueList', (call) => {
  const [category, city] = [call.number('pid'), call.text('addr')]
  // The city must open the address; an empty one matches every address in the category.
  const found = providers.where((provider) => provider.category === category && provider.address.startsWith(city))
  return ok({ serverMenueDetial: found.map((provider) => recordOf(call, provider)) })
})
endpoint('serverMenueDetial', (call) => {
  const provider = providers.get(call.text('id'))
  // For an unknown id the person isn't looked up at all: the answer is flag 0 with an empty list.
  const known = provider && isFriend(personOf(call.text('userId')).id, provider.id)
  return ok({ flag: known ? 1 : 0, serverMenueDetial: provider ? [recordOf(call, provider)] : [] })
})
endpoint('companysearch', () => ok())
