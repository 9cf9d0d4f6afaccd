import { isWebAddress, openInBrowser } from '@/platform/browser'
import { isAndroid } from '@/platform/device'
import { DocumentProblem, fileKind, openDocument } from '@/platform/documents'
import { usePage } from '@/platform/window'

interface OpenFileOptions {
  /** Offers the system's browser for a document that can't be fetched. */
  browser?: boolean
  /** On an iPhone, documents show on the app's own page for them. */
  iPhonePage?: boolean
}

/**
 * Opens what a record names: pictures and videos over the page, documents in the phone's program for them.
 *
 *     const openFile = useOpenFile()
 *     openFile(row.discUrl, row.name)
 */
export function useOpenFile(options: OpenFileOptions = {}) {
  const page = usePage()
  let busy = false

  async function fetchAndOpen(address: string, name: string): Promise<void> {
    if (busy) return
    busy = true
    const release = page.showLoading('文件加载中……')
    try {
      await openDocument(address, name, () => page.alive)
    } catch (error) {
      const known = error instanceof DocumentProblem
      page.toast('none', known ? error.message : '网络错误')
      if (options.browser && !known) void offerBrowser(address)
    } finally {
      busy = false
      release()
    }
  }

  async function offerBrowser(address: string): Promise<void> {
    const message = '文件打开失败，是否跳转浏览器下载该文件？'
    if (await page.confirm({ title: '提示！', message })) openInBrowser(address)
  }

  return function openFile(address: string, name = ''): void {
    const kind = isWebAddress(address) ? fileKind(name, address) : undefined
    if (!kind) page.toast('none', '不支持该文件类型')
    else if (kind === 'picture') page.preview([address])
    else if (kind === 'video') page.play(address)
    else if (options.iPhonePage && !isAndroid) page.navigateTo('pages/application/filePreview', { url: address })
    else void fetchAndOpen(address, name || address.split('/').at(-1)!)
  }
}
