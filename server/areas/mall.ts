/*
 * Signs app users in to a small stand-alone shop page. The login hands out a random token for an
 * account, and the page sends it back to /mall/guest to learn whom to greet. The tokens live in
 * the guests map, so they are lost when the server stops.
 */
import { randomUUID } from 'node:crypto'
import { endpoint, menuEntry, people } from '../core/index.ts'
import { web } from '../core/http.ts'

/** Plays the company's mall, a web application of its own that the app opens signed in. */

menuEntry('mall', { name: '商城', icon: 'store', requestAddr: '/pages/application/product/product_home' })
menuEntry('storefront', {
  name: '商品展示',
  icon: 'shopping-bag',
  requestAddr: '/pages/application/product/product_detail',
})

/** Names of those who are signed in, by their tokens. */
const guests = new Map<string, string>()

// The answer is built by hand and not with ok(): data holds the token, or is undefined with a
// message when the account is unknown.
endpoint('shangchenglogin', (call) => {
  const person = people.find({ account: call.text('loginName') })
  if (!person) return { msg: '商城没有这个账号', data: undefined }
  const token = randomUUID()
  guests.set(token, person.name)
  return { msg: '', data: token }
})

// A missing or unknown token is no error: the name is empty, and the page asks the visitor to sign
// in.
web.get('/mall/guest', (context) => context.json({ name: guests.get(context.req.header('Authorization') ?? '') ?? '' }))

// The page takes its token from the part of the address after "#", which browsers don't send to
// the server: "#/?data=abc" gives "abc".
web.get('/mall/', (context) =>
  context.html(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<style>body{font:16px/1.7 sans-serif;margin:0;padding:20px;color:#1d2129}h1{font-size:20px;margin:0}
ul{display:grid;grid-template-columns:1fr 1fr;gap:12px;margin:16px 0;padding:0;list-style:none}
li{padding:14px;border-radius:12px;background:#f4f5f7}b{display:block;color:#cf3b40}</style>
<title>商城（开发）</title><h1>商城（开发）</h1><p id="guest"></p>
<ul><li>东北大米 5kg<b>¥39.9</b></li><li>抽纸 24 包<b>¥45</b></li><li>保温杯<b>¥68</b></li><li>坚果礼盒<b>¥128</b></li></ul>
<script>
const token = location.hash.split('?data=')[1] ?? ''
fetch('/mall/guest', { headers: { Authorization: token } }).then((answer) => answer.json()).then(({ name }) => {
  document.querySelector('#guest').textContent = name ? name + '，欢迎光临' : '请先登录'
})
</script>`),
)
