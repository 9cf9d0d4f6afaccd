/** What the app asks the phone for, and the reason that iPhones show with the question. */
export const permissions = [
  {
    reason: '用于拍摄打卡、审批和聊天中的照片，以及扫描二维码',
    android: ['CAMERA'],
    ios: ['NSCameraUsageDescription'],
  },
  {
    reason: '用于选择要发送或上传的照片',
    android: [],
    ios: ['NSPhotoLibraryUsageDescription'],
  },
  {
    reason: '用于将照片保存到相册',
    android: [],
    ios: ['NSPhotoLibraryAddUsageDescription'],
  },
  {
    reason: '用于录制语音消息',
    android: ['RECORD_AUDIO', 'MODIFY_AUDIO_SETTINGS'],
    ios: ['NSMicrophoneUsageDescription'],
  },
  {
    reason: '用于考勤打卡、外勤签到和查看附近的位置',
    android: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
    ios: ['NSLocationWhenInUseUsageDescription', 'NSLocationAlwaysAndWhenInUseUsageDescription'],
  },
  { reason: '用于提醒新消息和待办事项', android: ['POST_NOTIFICATIONS'], ios: [] },
  { reason: '用于安装应用的新版本', android: ['REQUEST_INSTALL_PACKAGES'], ios: [] },
  { reason: '用于连接公司内部网络中的服务器', android: [], ios: ['NSLocalNetworkUsageDescription'] },
]
