/** Where each page's code lies. It grows with every page, so the start does without it. */
export const pages = import.meta.glob<{ default: never }>(['../pages/**/*.vue', '!../pages/**/parts/**'])
