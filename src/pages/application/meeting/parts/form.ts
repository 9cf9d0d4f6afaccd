import { useDocuments, usePictures } from '@/pages/service/attachments'
import type { Id } from '@/pages/service/people'
import { useRecordForm } from '@/pages/service/recordForm'
import { meetingStore } from '../api'

interface Options {
  /** Of the draft that is changed, and its list entry's `rcode`. */
  id?: Id | undefined
  code?: Id | undefined
  /** What follows, with the id under which a changed draft can be published. */
  after: (id: Id) => unknown
}

/** The form of a new meeting, or of a draft. Show it with `MeetingForm`. */
export function useMeetingForm({ id = '', code, after }: Options) {
  let saved = id
  const pictures = usePictures({ to: 'All/' })
  const documents = useDocuments()
  const store = meetingStore(code, (newId) => (saved = newId))
  const editing = useRecordForm(store, {
    id,
    fresh: {
      title: '',
      addr: '',
      beginTime: '',
      endTime: '',
      content: '',
      hosts: [],
      reportors: [],
      joinUsers: [],
      writers: [],
      imgUrl: '',
      otherUrl: [],
    },
    attached: { imgUrl: pictures, otherUrl: documents },
    after: () => after(saved),
  })
  return { ...editing, pictures, documents }
}
