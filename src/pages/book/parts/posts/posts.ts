import { shallowRef } from 'vue'
import { choosePictures } from '@/platform/pictures'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import { currentUser } from '@/pages/service/currentUser'
import { sameId } from '@/pages/service/people'
import { storeTogether } from '@/pages/service/upload'
import type { FriendPostRecord, PostReactionEntry } from './types'

/** Counts the posts that the user has published and deleted: lists that lie open begin afresh. */
export const postChanges = shallowRef(0)

/** How many pictures a post holds. */
export const mostPictures = 9
export const tooManyPictures = `最多可添加${mostPictures}张图片`

export const isMine = ({ userId }: Pick<PostReactionEntry, 'userId'>) => sameId(userId, currentUser().user_id)

/** What the user has just said to a post. Only the server knows its time. */
export function ownReaction({ id }: FriendPostRecord, content = ''): PostReactionEntry {
  const { user_id: userId, user_name: userName, user_avatar: avatar } = currentUser()
  return { fiendQuanId: id, flag: content ? '0' : '1', deleted: '0', creTime: '', avatar, userName, userId, content }
}

/** The first web address in a text, without the full stop that ends its sentence. */
export const webAddressIn = (text: string): string | undefined =>
  /https?:\/\/[-\w+&@#/%=?~|!:,.;]+[-\w+&@#/%=~|]/.exec(text)?.[0]

/** Where what a button opens stands within the page: at its left, as high as the button. */
export interface ButtonPlace {
  top: number
  right: number
}
export function placeOf(button: HTMLElement): ButtonPlace {
  const page = button.closest('.page')!.getBoundingClientRect()
  const { top, left } = button.getBoundingClientRect()
  return { top: top - page.top, right: page.right - left }
}

/** Begins a post: with a text, or with pictures. */
export function useNewPost() {
  const page = usePage()
  const writeAbout = useAction(async (pictures: File[]) => {
    if (pictures.length > mostPictures) page.toast('none', tooManyPictures, 2500)
    const imgUrl = await storeTogether(page, pictures.slice(0, mostPictures), 'All/')
    page.navigateTo('pages/book/writeFriendCircle', { type: 1, imgUrl })
  })
  async function takePictures(source: 'camera' | 'album'): Promise<void> {
    const pictures = await choosePictures(source === 'camera' ? 1 : mostPictures, source)
    if (pictures.length) await writeAbout(pictures)
  }
  return useAction(async () => {
    const choice = await page.pick(['发送文字', '拍摄', '从手机相册选择'])
    if (choice === 0) page.navigateTo('pages/book/writeFriendCircle', { type: 0 })
    // Not awaited: older browsers never say that a chooser was closed.
    else if (choice) void takePictures(choice === 1 ? 'camera' : 'album')
  })
}
