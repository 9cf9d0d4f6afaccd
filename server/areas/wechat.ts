import { web } from '../core/http.ts'

// WeChat's own server: turns the code of an authorisation into the user's open id.
web.get('/wechat/sns/oauth2/access_token', (context) => {
  const code = context.req.query('code') ?? ''
  return context.json(code.startsWith('demo-') ? { openid: `wx-${code}` } : { errcode: 40029, errmsg: 'invalid code' })
})
