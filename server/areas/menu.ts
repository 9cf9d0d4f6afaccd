import { menuEntry } from '../core/index.ts'

// Entries of the role menu that lead to pages of several areas; an area's own entries stand with its handlers.
menuEntry('university', { name: '企业大学', icon: 'graduation-cap', requestAddr: '' })
