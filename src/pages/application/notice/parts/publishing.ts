import { reactive } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import { usePictures } from '@/pages/service/attachments'
import { useListedOnce } from '@/pages/service/sendOnce'
import type { Written } from '../api'
import type { NoticeEntry } from '../types'

/** What both kinds of new notices are written with. `to` tells whom it is for, `sent` lists those sent before. */
export function useNewNotice<Receivers>(
  send: (notice: Written & Receivers) => Promise<unknown>,
  to: () => Receivers,
  sent: () => Promise<NoticeEntry[] | undefined>,
) {
  const page = usePage()
  const form = reactive({ title: '', content: '' })
  const pictures = usePictures({ to: 'All/', askFirst: true })
  const sendOnce = useListedOnce({
    send,
    read: sent,
    same: (row, { title, content }) => row.title === title && row.content === content,
  })

  const publish = useAction(
    async () => {
      const imgUrl = (await pictures.addresses()).join()
      await sendOnce({ ...form, imgUrl, ...to() })
      page.toast('right', '发布成功')
      page.unwindTo('pages/application/notice/notice')
    },
    { mask: true },
  )
  return { form, pictures, publish }
}
