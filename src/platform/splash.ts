/** Shows a picture over the whole screen and takes it away after a while; no tap closes it. */
export function showSplash(picture: string, milliseconds: number): void {
  const frame = document.createElement('iframe')
  // The frame has no access to the app: the picture comes from outside.
  frame.setAttribute('sandbox', 'allow-scripts')
  frame.src = `hybrid/html/advertise/advertise.html?${picture}`
  frame.title = '公司内部启动页'
  frame.style.cssText = 'position: absolute; inset: 0; z-index: 9999; width: 100%; height: 100%; border: 0'
  ;(document.querySelector('.app-window') ?? document.body).append(frame)
  frame.animate([{ opacity: 0 }, { opacity: 1 }], 500)
  setTimeout(() => frame.remove(), milliseconds)
}
