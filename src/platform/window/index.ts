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
  useEdgeTap,
  useObjection,
  usePopupPlace,
  useTitleBar,
  withholdButtons,
} from './hooks'
export { type PageHandle, usePage } from './page'
export { actionsUnderWay } from './actions'
export { useDialog } from './dialog'
export { onDrawingFault } from './drawing'
export { idle, prefetch } from './loading'
export { pageInFront, reLaunch } from './front'
export { rest } from './screen'
export { followSending, inForeground, openFirst, openRoute, pressBack, showAgain, startWindow } from './window'
export type { OpenedWith, RouteName, RouteValues, TabBarEntry, TitleBarButton, ToastIcon, ValuesOf } from './types'
