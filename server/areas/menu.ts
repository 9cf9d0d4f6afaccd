import { menuEntry } from '../core/index.ts'

// Entries of the role menu that lead to pages of several areas; an area's own entries stand with its handlers.
menuEntry({ id: 1901, topflag: 0, group: '企业服务', name: '企业大学', icon: 'graduation-cap', requestAddr: '' })
menuEntry({ id: 2101, topflag: 1, group: '我的', name: '朋友圈', icon: 'aperture', requestAddr: '' })
