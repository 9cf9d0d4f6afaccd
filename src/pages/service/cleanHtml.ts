import DOMPurify from 'dompurify'
import { leadsOutside } from '@/platform/browser'

const tags =
  'a abbr article b bdi bdo big blockquote br caption center cite code col colgroup dd del div dl dt em figcaption ' +
  'figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins li mark ol p pre q rt ruby s section small span strike ' +
  'strong sub sup table tbody td tfoot th thead tr tt u ul'
const attributes = 'align alt bgcolor colspan color dir height rowspan size start style title width'
/** Looks of texts and boxes; nothing that lays them over the page. */
const styles =
  /^\s*((border|font|margin|padding|text-)[\w-]*|background(-color|-image)?|color|direction|display|height|letter-spacing|line-height|max-width|vertical-align|width)\s*:/i
/** What a style may ask for by a function. Any other may bring in a picture, and `url` can be spelt in many ways. */
const plainFunctions = /\b(calc|hsla?|rgba?|var|(linear|radial)-gradient)\(/gi
/** Browsers fall over thousands of functions within each other, so no rule may be that long. */
const mayStay = (rule: string) =>
  rule.length < 2000 && styles.test(rule) && !rule.replace(plainFunctions, '').includes('(')

const cleaner = DOMPurify()

cleaner.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName === 'style') {
    attribute.attrValue = attribute.attrValue.split(';').filter(mayStay).join(';')
  }
  // An address without a protocol takes that of the page, which inside a phone package isn't the web's.
  if (/^(href|src)$/.test(attribute.attrName)) {
    attribute.attrValue = attribute.attrValue.trim().replace(/^\/\//, 'https://')
  }
})

cleaner.addHook('afterSanitizeAttributes', (element) => {
  if (element.tagName !== 'A') return
  if (!leadsOutside(element.getAttribute('href') ?? '')) element.removeAttribute('href')
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener noreferrer')
})

/**
 * Formatted text from others, made safe to show: what isn't on the list of texts, pictures and tables goes, with all
 * scripts; links and pictures lead to http and https only.
 */
export function cleanHtml(html: string): string {
  return cleaner.sanitize(html, {
    ALLOWED_TAGS: tags.split(' '),
    ALLOWED_ATTR: [...attributes.split(' '), 'href', 'src'],
    ADD_URI_SAFE_ATTR: attributes.split(' '),
    ALLOWED_URI_REGEXP: /^https?:\/\//i,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
}
