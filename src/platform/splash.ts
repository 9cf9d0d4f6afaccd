/**
 * Shows a picture over the whole screen and takes it away after a while; no tap closes it. One that can't be shown
 * covers nothing.
 */
export async function showSplash(source: string, milliseconds: number): Promise<void> {
  const picture = new Image()
  picture.src = source
  picture.alt = '公司内部启动页'
  picture.style.cssText =
    'position: absolute; inset: 0; z-index: 9999; width: 100%; height: 100%; background: #fff; object-fit: cover'
  try {
    await picture.decode()
  } catch {
    return
  }
  ;(document.querySelector('.app-window') ?? document.body).append(picture)
  picture.animate([{ opacity: 0 }, { opacity: 1 }], 500)
  setTimeout(() => picture.remove(), milliseconds)
}
