import type { CircleMemberProfile } from '../../../src/pages/quanzih5/types.ts'
import { type Call, endpoint, ok, type Stored } from '../../core/index.ts'
import { type CircleProfile, circleProfiles } from '../../registers/circles.ts'

const untold: Omit<CircleMemberProfile, 'id'> = {
  name: '',
  avatar: '',
  sex: 0,
  birthday: '',
  addr: '',
  ancestralPlace: '',
  state: 1,
  phone: '',
  email: '',
  school: '',
  skill: '',
  startScholl: '',
  eductionBackground: '',
  trade: '',
  workUnit: '',
  currentPosition: '',
  classN: '',
  banner: '',
}

const profileRecord = (call: Call, profile: Stored<CircleProfile>): CircleMemberProfile => ({
  ...untold,
  ...profile,
  avatar: call.withAddresses(profile.avatar ?? ''),
  banner: call.withAddresses(profile.banner ?? ''),
})

endpoint('seleUserDetial', (call) => {
  const profile = circleProfiles.get(call.text('userId'))
  return ok({ userQuanList: profile ? [profileRecord(call, profile)] : [] })
})
