import { reactive } from 'vue'
import { useDocuments, usePictures } from '@/pages/service/attachments'
import type { ChosenPerson } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import { type MeetingFields, type MeetingRecord, roles, type WrittenPeople } from '../types'

const pieces = (text: string | undefined) => written(text).split(',')

/** Ids and names are two lists whose entries belong together by their place. */
function peopleIn(ids: string | undefined, names: string | undefined): ChosenPerson[] {
  const nameAt = pieces(names)
  return pieces(ids).flatMap((id, at) => (id ? { id, name: nameAt[at] ?? '' } : []))
}

function writtenPeople(people: readonly ChosenPerson[][]): WrittenPeople {
  const entries = roles.flatMap(({ written: field }, role) => [
    [field, people[role]!.map(({ id }) => id).join()],
    [`${field}Name`, people[role]!.map(({ name }) => name.replaceAll(',', '，')).join()],
    [`${field}Avatar`, ''],
  ])
  return Object.fromEntries(entries) as WrittenPeople
}

const peopleOf = (record: MeetingRecord) => roles.map(({ ids, names }) => peopleIn(record[ids], record[names]))

const textsOf = ({ title, addr, content, beginTime, endTime }: MeetingRecord) => ({
  title: title ?? '',
  addr: addr ?? '',
  content: content ?? '',
  beginTime: written(beginTime),
  endTime: written(endTime),
})

/** A stored draft as it is sent back unchanged. */
export function fieldsOf(record: MeetingRecord): MeetingFields {
  const files = { imgUrl: record.imgUrl ?? '', otherUrl: record.otherUrl ?? '[]' }
  return { ...textsOf(record), ...writtenPeople(peopleOf(record)), ...files }
}

/** What a draft holds, for a new meeting and for one that is changed. Show it with `MeetingForm`. */
export function useMeetingForm() {
  const texts = reactive({ title: '', addr: '', beginTime: '', endTime: '', content: '' })
  /** By role. */
  const people = reactive<ChosenPerson[][]>(roles.map(() => []))
  const pictures = usePictures({ to: 'All/' })
  const documents = useDocuments()

  return {
    texts,
    people,
    pictures,
    documents,
    fill(record: MeetingRecord): void {
      Object.assign(texts, textsOf(record))
      Object.assign(people, peopleOf(record))
      pictures.fill(record.imgUrl)
      documents.fill(record.otherUrl)
    },
    /** What a save sends: waits for files under way, and refuses while one has failed. */
    async fields(): Promise<MeetingFields> {
      const [addresses, entries] = [await pictures.addresses(), await documents.entries()]
      return { ...texts, ...writtenPeople(people), imgUrl: addresses.join(), otherUrl: JSON.stringify(entries) }
    },
  }
}
export type MeetingForm = ReturnType<typeof useMeetingForm>
