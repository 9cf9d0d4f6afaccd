/** Shows a picture over the whole screen and takes it away after a while; no tap closes it. */
export function showSplash(picture: string, milliseconds: number): void {
  const frame = document.createElement('iframe')
  // The frame has no access to the app: the picture comes from outside.
  frame.setAttribute('sandbox', 'allow-scripts')
  frame.src = `hybrid/html/advertise/advertise.html?${picture}`
  frame.title = '公司内部启动页'
  frame.className = 'splash'
  ;(document.querySelector('.phone') ?? document.body).append(frame)
  setTimeout(() => frame.remove(), milliseconds)
}
