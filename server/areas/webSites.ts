import { endpoint, menuEntry, ok, personOf, records } from '../core/index.ts'
import { adminPath } from '../core/catalogue.ts'
import { deskList } from '../core/desk.ts'
import { web } from '../core/http.ts'

/** Web pages that the app shows or shares, and what their forms send. */

const style = `<meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<style>body{font:16px/1.7 sans-serif;margin:0;padding:20px;color:#1d2129;overflow-wrap:anywhere}
h1{font-size:20px}h2{font-size:17px}dt{color:#6b7380;font-size:14px}dd{margin:0 0 12px}</style>`

/** Stands in for a company's web site: says which of its pages was asked for, and with what. */
const site = (title: string) => `<!doctype html>${style}<title>${title}</title><h1>${title}</h1><dl></dl><script>
const [path, query] = location.hash.slice(1).split('?')
const list = document.querySelector('dl')
for (const [name, value] of [['页面', path || '/'], ...new URLSearchParams(query)]) {
  list.append(Object.assign(document.createElement('dt'), { textContent: name }))
  list.append(Object.assign(document.createElement('dd'), { textContent: value }))
}
</script>`

web.get('/course/', (context) => context.html(site('企业大学（开发）')))
web.get('/web/', (context) => context.html(site('公众号网站（开发）')))
web.get('/circles/', (context) => context.html(site('圈子分享网站（开发）')))

menuEntry('officialSite', {
  name: '公众号网站',
  icon: 'newspaper',
  requestAddr: '/pages/application/publichao/public_home?type=1',
})

/** Whether the user has begun a course. */
endpoint('userChecked', (call) => ok({ count: personOf(call.text('userId')).role === 'staff' ? 0 : 1 }))

const feedback = records<{ text: string; contact: string }>('feedback')
endpoint('helpOrAnswer', (call) => {
  feedback.add({ text: call.text('helpName'), contact: call.text('helpConcatMethod') })
  return ok()
})
deskList('用户反馈', () => feedback.where().map(({ text, contact }) => `${text}（${contact}）`))

const page = (text: string) => new Response(text, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })

// Whoever is invited reads here into which company, and takes its code along to the registration.
const invitation = `<!doctype html>${style}<title>邀请加入</title><h1>欢迎加入<span id="name">企业</span></h1>
<p>注册时请输入企业邀请码：</p><p style="font-size:32px"><b id="code"></b></p>
<p><a href="/#/pages/reg/register">注册并加入</a></p><script>
const id = new URLSearchParams(location.hash.split('?')[1]).get('id') ?? ''
document.querySelector('#code').textContent = id
fetch('${adminPath('getcheckCompany')}?comId=' + encodeURIComponent(id)).then((answer) => answer.json()).then(({ result }) => {
  document.querySelector('#name').textContent = result.data.name || '企业'
})
</script>`
endpoint('yaoqing', () => page(invitation))

const policy = `<!doctype html>${style}<title>隐私政策</title><h1>隐私政策</h1>
<p>本页为开发服务器的示例。正式的隐私政策由贵公司的管理服务器提供。</p>
<h2>我们收集的信息</h2><p>账号、姓名、手机号、所在部门，以及您在打卡、外勤时主动提交的位置与照片。</p>
<h2>信息的用途</h2><p>仅用于公司内部的考勤、审批与协作，不会提供给第三方。</p>
<h2>您的权利</h2><p>您可以在“个人信息”中更正资料，在“账号与安全”中注销账号。</p>`
endpoint('appZc', () => page(policy))
