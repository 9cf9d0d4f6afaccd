import { settings } from '@/app/settings'

// Looks of the QR code inside WeChat's frame.
const style =
  '.impowerBox .qrcode,.impowerBox .info{width:200px}.impowerBox .title,.status_icon{display:none}.impowerBox .status{text-align:center}'

const configuration = {
  id: 'login_container',
  appid: settings.weChatWebAppId,
  scope: 'snsapi_login',
  redirect_uri: encodeURIComponent(`${settings.webSiteUrl}/#/pages/win/weixinlogin`),
  state: Math.ceil(Math.random() * 1000),
  style: 'black',
  href: `data:text/css;base64,${btoa(style)}`,
}

// WeChat's script runs in a frame of its own that can't reach the app.
export const weChatFrame = `<body style="margin:0"><div id="login_container"></div><script src="${settings.weChatQrScript}"></script>
<script>new WxLogin(${JSON.stringify(configuration)})</script>`
