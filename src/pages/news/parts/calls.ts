import { settings } from '@/app/settings'
import { type CallMedia, mayCall } from '@/platform/calls'
import { isAndroid, isNativeApp } from '@/platform/device'
import { openAppSettings } from '@/platform/returning'
import { playSound } from '@/platform/sound'
import { onUnload, type PageHandle } from '@/platform/window'

/** Whether the user can take part in a call of this kind; says where a missing permission is given. */
export async function readyToCall(page: Pick<PageHandle<object>, 'confirm'>, mediaType: CallMedia): Promise<boolean> {
  if (await mayCall(mediaType)) return true
  const title = `${mediaType ? '摄像头' : '麦克风'}权限未开，请前往设置！`
  const message = isAndroid ? '设置完成后请重启‘Wenvora’' : ''
  const go = await page.confirm({ title, message, confirmText: '是', cancelText: '否' })
  if (go && isNativeApp) await openAppSettings()
  return false
}

/** The tone of a call, which never outlasts its page. */
export function useRingTone() {
  let stop = () => {}
  let closed = false
  onUnload(() => {
    closed = true
    stop()
  })
  return {
    ring(loop: boolean): void {
      if (!closed)
        stop = playSound(`${settings.uploadImageUrl}${encodeURIComponent('Wenvora使用音乐')}/ldls.mp3`, () => {}, {
          loop,
        })
    },
    stop: () => stop(),
  }
}
