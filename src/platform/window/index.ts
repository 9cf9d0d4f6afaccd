export {
  closeOnBack,
  onBackPress,
  onHide,
  onPullDownRefresh,
  onReachBottom,
  onReady,
  onReturn,
  onShow,
  onTitleButton,
  onUnload,
  type PageHandle,
  useEdgeTap,
  useObjection,
  usePage,
  usePopupPlace,
  useTitleBar,
  withholdButtons,
} from './page'
export { actionsUnderWay } from './actions'
export { useDialog } from './dialog'
export { pageInFront, reLaunch } from './front'
export { inForeground, openFirst, openRoute, prefetch, pressBack, showAgain, startWindow } from './window'
export type { OpenedWith, RouteName, RouteValues, TabBarEntry, TitleBarButton, ToastIcon, ValuesOf } from './types'
