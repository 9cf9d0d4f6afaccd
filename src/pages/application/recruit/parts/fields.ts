/*
 * Holds the blank fields of ads and resumes and the benefits to choose from. Deletions spread
 * these blanks into their requests as well, so a field added here is also sent when a record is
 * deleted.
 */
import type { JobAdFields, ResumeFields } from '../types'

/** A new ad's fields, and what the deletion of one sends. */
export const emptyJobAd: JobAdFields = {
  name: '',
  money: '',
  workAddr: '',
  workExpressice: '',
  positonDescrib: '',
  positonTag: '',
  positongWelfare: '',
  userName: '',
  userPosition: '',
  companyName: '',
  companyAddr: '',
  userAvatar: '',
  copanyAvatar: '',
  phone: '',
}

export const emptyResume: ResumeFields = {
  name: '',
  sex: '',
  birthday: '',
  phone: '',
  education: '',
  addr: '',
  hopePosition: '',
  hopeSalary: '',
  advantage: '',
  experience: '',
  avatar: '',
}

export const welfareChoices = ['加班补贴', '年终奖', '包吃住', '周双休', '团建年会', '体检']
