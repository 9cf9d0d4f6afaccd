import type { TabBarEntry } from '@/platform/window'

export const tabBar: readonly TabBarEntry[] = [
  { path: 'pages/news/home', label: '消息', ...pictures('news', 'news-r') },
  { path: 'pages/book/home', label: '通讯录', ...pictures('book', 'book-r') },
  { path: 'pages/application/home', label: '应用', ...pictures('application', 'application-r') },
  { path: 'pages/personal/user_info', label: '我的', ...pictures('my', 'my-2') },
]

function pictures(icon: string, selectedIcon: string) {
  const folder = 'static/newui/navigation'
  return { icon: `${folder}/${icon}.png`, selectedIcon: `${folder}/${selectedIcon}.png` }
}
