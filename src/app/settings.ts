/**
 * Settings of one installation. The values here suit the development server; a build for a company names a JSON
 * file in WENVORA_SETTINGS, whose fields replace these (see README.md).
 */
export interface Settings {
  /** Base address of the admin server, without a closing "/"; endpoint paths and stored file paths are appended. */
  officialIp: string
  /** Base address of the official-account web site, ending in "#/". */
  WebUrl: string
  /** Base address of the course web site, ending in "/". */
  courseUrl: string
  /** What the document viewer shows when it is given no address. */
  emptyDocumentUrl: string
  /** Base address of the official-account server, ending in "/". */
  officialAccountUrl: string
  /** Sign-in operation of the mall. */
  shangchenglogin: string
  /** Base address of the mall's web application, without a closing "/". */
  mallUrl: string
  /** Service that turns an official account's id into its messaging id. */
  getRongToken: string
  /** Invitation page for new colleagues; the company's id is appended. */
  yaoqing: string
  /** Paths on the admin server of operations that the endpoint catalogue lacks; without one they are refused. */
  unlistedPaths: Partial<Record<'deleteGroupReids' | 'customupdate', string>>

  /** Id of the shared disk's folder that receives the pictures of tasks. Without it they get no entry there. */
  pictureDiscId: string

  /** Address of the object-storage bucket, ending in "/". */
  uploadImageUrl: string
  /** Key pair that signs uploads. Leave it empty where `uploadSigner` signs them instead. */
  OSSAccessKeyId: string
  AccessKeySecret: string
  /** Answers signed upload forms, so that no key lies in the app. */
  uploadSigner: string
  /** Time an upload to the bucket may take, in milliseconds. */
  timeout: number

  /** Id of the phone app. Who publishes it needs one of their own: the App Store gives each to one team only. */
  applicationId: string
  /** Public key (P-256, SPKI in Base64) of who signs updates of the pages; without it none is installed. */
  updateKey: string

  /** Lets the phone packages load pages and data without encryption, for servers that offer none. */
  plainHttp: boolean
  /** Id of the team that signs the iPhone package; may also be chosen in Xcode. */
  appleTeam: string
  /** Web address that opens the iPhone app, as WeChat wants it, such as "https://oa.example.cn/app/". */
  universalLink: string
  /** Whether the phone packages carry a push service's configuration (see README.md). */
  phonePush: boolean
  /** Where a browser waits for its push messages, ending in "/"; empty for nowhere. */
  pushUrl: string

  /** App id of the phone app at WeChat. Without it the app offers no WeChat sign-in on a phone. */
  weChatAppId: string
  /** Secret of the app at WeChat. Leave it empty where `weChatTokenUrl` is a relay that adds it. */
  weChatSecret: string
  /** Turns the code of a WeChat authorisation into the user's open id. */
  weChatTokenUrl: string
  /** App id of the company's web site at WeChat, for the sign-in by QR code. */
  weChatWebAppId: string
  /** WeChat's script that draws the QR code; without it the app says that there is none. */
  weChatQrScript: string
  /** Base address of the company's web site, to which a scanned QR code leads. */
  webSiteUrl: string

  /** Map tiles, such as "https://…/{z}/{x}/{y}.png". Without them maps show a plain ground with their points. */
  mapTiles: string
  /** Whom the map names as the source of its tiles. */
  mapSource: string
  /** Coordinates of the tiles; those published in China mostly lie on GCJ-02. */
  mapCoordinates: 'WGS-84' | 'GCJ-02'
  /** Where a map begins while no position is known. */
  mapCentre: { lat: number; lng: number }
  /** Answers `address`, the text of the WGS-84 point that it gets as `lat` and `lng`. */
  addressLookUp: string
  /** The province where the company's vehicles drive: their last addresses are shown without it. */
  homeProvince: string
  /** Folder of the bucket with the two pictures of the check-in page: shangban.png and xiaban.png. */
  checkInBanners: string
  /** What the page about the app says; an empty text leaves its line out. */
  slogan: string
  productUrl: string
  icpNumber: string
  appNumber: string
  /** The national site that lists both numbers. */
  filingUrl: string

  /** Where the finance directory and the services begin: a city with its code of GB/T 2260. */
  directoryDefaultCity: { name: string; code: string }
  /** The picture of a loan contact who has none; empty for the end of the name. */
  placeholderPortraitPicture: string
  /** Base address of the cloud functions, which prepare payments; ends in "/". */
  cloudFunctionUrl: string

  /** Base address of the web site that shows shared circles and their posts, ending in "/#/". */
  circleShareSite: string
  /** The telephone number behind "联系我们" in the circles. */
  circleContactPhone: string

  /** Whom the pages of the job board offer to call: area code, "-" and number. */
  jobBoardPhone: string
  /** Where new ads and resumes look for work, by name and GB/T 2260 code. */
  jobBoardCity: { name: string; code: string }
  /** Pictures of the job board: above the hot posts, for companies and people without one of their own. */
  jobBoardBanner: string
  jobBoardCompanyPicture: string
  jobBoardPerson: string
  /** The companies of the same city on the job board's first page, by their ids in its register. */
  jobBoardCompanies: { id: number; name: string; logo: string }[]

  /** Base address of the text generation that answers the assistant's questions, or of a relay that adds its key. */
  assistantUrl: string
  /** Key of that service. Leave it empty where `assistantUrl` is a relay: a key in a phone package can be read out. */
  assistantKey: string

  /** In a browser, marked sheets stand in for services that only a phone has, such as WeChat. */
  standIns: boolean
}

declare const __WENVORA_SETTINGS__: Partial<Settings> | undefined

const given = typeof __WENVORA_SETTINGS__ === 'undefined' ? {} : __WENVORA_SETTINGS__!
/** Where addresses lie that a company doesn't name: beside its admin server. */
const origin = given.officialIp
  ? new URL(given.officialIp).origin
  : (globalThis.location?.origin ?? 'http://127.0.0.1:8080')

/** Only the development server has these: to a company's staff they would lie. */
const demonstration = {
  standIns: true,
  pictureDiscId: '1',
  circleContactPhone: '021-68880000',
  jobBoardPhone: '021-68880000',
  jobBoardCompanies: [
    { id: 2, name: '云帆物流', logo: '/static/recruit/yunfan.svg' },
    { id: 3, name: '木棉食品', logo: '/static/recruit/mumian.svg' },
    { id: 4, name: '启明仪器', logo: '/static/recruit/qiming.svg' },
    { id: 5, name: '拾光文创', logo: '/static/recruit/shiguang.svg' },
  ],
}

export const settings: Settings = {
  officialIp: `${origin}/admin`,
  WebUrl: `${origin}/web/#/`,
  courseUrl: `${origin}/course/`,
  emptyDocumentUrl: `${origin}/course/`,
  officialAccountUrl: `${origin}/officialaccount/`,
  shangchenglogin: `${origin}/mall/user/login`,
  mallUrl: `${origin}/mall`,
  getRongToken: `${origin}/im/officialaccount/toolService/getRongToken`,
  yaoqing: `${origin}/invite/#/pages/invite/invitehome`,
  unlistedPaths: { deleteGroupReids: '/msg/chat/deleteGroupReids', customupdate: '/system/custom/customupdate' },
  pictureDiscId: '',
  uploadImageUrl: `${origin}/bucket/`,
  OSSAccessKeyId: '',
  AccessKeySecret: '',
  uploadSigner: `${origin}/bucket-signer`,
  timeout: 10_000_000,
  applicationId: 'com.wenvora.app',
  updateKey: '',
  plainHttp: false,
  appleTeam: '',
  universalLink: '',
  phonePush: false,
  // Another server would take a browser's name for the user's phone, and send the messages there.
  pushUrl: given.standIns || !given.officialIp ? `${origin}/push/` : '',
  weChatAppId: '',
  weChatSecret: '',
  weChatTokenUrl: `${origin}/wechat/sns/oauth2/access_token`,
  weChatWebAppId: '',
  weChatQrScript: '',
  webSiteUrl: origin,
  mapTiles: '',
  mapSource: '',
  mapCoordinates: 'WGS-84',
  mapCentre: { lat: 31.2304, lng: 121.4737 },
  addressLookUp: `${origin}/map/address`,
  homeProvince: '上海市',
  checkInBanners: 'attendance/',
  slogan: '让协作更简单',
  productUrl: origin,
  icpNumber: '',
  appNumber: '',
  filingUrl: 'https://beian.miit.gov.cn/',
  directoryDefaultCity: { name: '上海市', code: '310100' },
  placeholderPortraitPicture: '',
  cloudFunctionUrl: `${origin}/cloud/`,
  circleShareSite: `${origin}/circles/#/`,
  circleContactPhone: '',
  jobBoardPhone: '',
  jobBoardCity: { name: '上海市', code: '310100' },
  jobBoardBanner: 'static/img/recruit/banner.svg',
  jobBoardCompanyPicture: 'static/img/recruit/company.svg',
  jobBoardPerson: '',
  jobBoardCompanies: [],
  assistantUrl: `${origin}/assistant`,
  assistantKey: '',
  standIns: false,
  ...(!given.officialIp && demonstration),
  ...given,
}
