declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** The mall answers the token that opens it signed in. */
    shangchenglogin: { sent: { loginName: string }; body: { msg?: string; data: string | undefined } }
  }
}

export {}
