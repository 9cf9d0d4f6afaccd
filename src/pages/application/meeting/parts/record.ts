import { documentEntries } from '@/pages/service/attachments'
import { momentOf } from '@/pages/service/dates'
import { joinedPeople } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import { type MeetingFields, type MeetingForm, type MeetingRecord, roles } from '../types'

export function inForm(record: MeetingRecord) {
  const people = roles.map(({ written: role, ids, names }) => [role, joinedPeople(record[ids], record[names])])
  return {
    ...record,
    ...(Object.fromEntries(people) as Pick<MeetingForm, (typeof roles)[number]['written']>),
    beginTime: momentOf(written(record.beginTime)),
    endTime: momentOf(written(record.endTime)),
    imgUrl: written(record.imgUrl),
    otherUrl: documentEntries(record.otherUrl),
  }
}

export function inRecord({ title, addr, content, beginTime, endTime, imgUrl, ...form }: MeetingForm): MeetingFields {
  const people = roles.flatMap(({ written: role }) => [
    [role, form[role].map(({ id }) => id).join()],
    [`${role}Name`, form[role].map(({ name }) => name.replaceAll(',', '，')).join()],
    [`${role}Avatar`, ''],
  ])
  const texts = { title, addr, content, beginTime, endTime, imgUrl, otherUrl: JSON.stringify(form.otherUrl) }
  return { ...texts, ...Object.fromEntries(people) }
}
