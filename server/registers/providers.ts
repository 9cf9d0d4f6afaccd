import { records, seedOnce } from '../core/index.ts'
import { seedProviders } from './providerSeeds.ts'

/** Somebody outside all companies who offers a service. */
export interface Provider {
  /** Category 1 to 24 of the service directory. */
  category: number
  name: string
  /** Who answers the phone. */
  contact: string
  phone: string
  address: string
  icon: string
  tags: string[]
  /** 0 to 5; undefined while nobody has judged. */
  stars?: number
  /** The lowest price, in yuan. */
  price: string
  /** A picture of the offer. */
  offer: string
}

/** Their ids come from the numbers of the people, because friends and chats name either in one parameter. */
export const providers = records<Provider>('serviceProviders', 'people')

seedOnce('serviceProviders', () => seedProviders().forEach((provider) => providers.add(provider)))
