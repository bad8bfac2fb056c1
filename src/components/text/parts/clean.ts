import createPurify, { type DOMPurify } from 'dompurify'
import { serverUrl } from '@/config'

/** Styles that change how a text looks, none that could lay it over the page. */
const harmlessStyles =
  /^(color|background-color|font(-size|-weight|-style|-family)?|text-(align|decoration|indent)|line-height|letter-spacing|white-space|vertical-align|width|height|(border|padding)(-\w+)*|margin(-\w+)?)$/

function cleanStyle(style: string) {
  return style
    .split(';')
    .filter((rule) => {
      const [name = '', value = ''] = rule.split(':', 2).map((part) => part.trim().toLowerCase())
      return harmlessStyles.test(name) && /^[\w\s#%.,()'"\u4e00-\u9fff-]+$/.test(value) && !/url|^-|\s-/.test(value)
    })
    .join(';')
}

/** What lies on the server; of that, links lead to files alone. */
const addresses = Object.entries({ src: /^\/(?!\/)/, poster: /^\/(?!\/)/, href: /^\/admin\/sys-file\// })

function cleanElement(element: Element) {
  const style = element.getAttribute('style')
  if (style) element.setAttribute('style', cleanStyle(style))
  for (const [name, isStored] of addresses) {
    const address = element.getAttribute(name)?.trim() ?? ''
    if (isStored.test(address)) element.setAttribute(name, serverUrl + address)
  }
  if (element.tagName === 'IMG' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
  if (element.tagName !== 'A') return
  const target = element.getAttribute('href')?.trim() ?? ''
  if (/^https?:\/\//i.test(target)) {
    element.setAttribute('target', '_blank')
    element.setAttribute('rel', 'noopener noreferrer')
  } else if (!/^(tel|mailto):/i.test(target)) element.removeAttribute('href')
}

/** Another site's player would run here; whoever taps the link has it there. */
const withoutFrames = (html: string) =>
  html.replace(
    /<iframe\b[^>]*?\ssrc=["'](https?:)?(\/\/[^"'<>]+)["'][^>]*>[^]*?<\/iframe>/gi,
    (_, scheme = 'https:', address) => `<a href="${scheme}${address}">观看视频</a>`,
  )

let purify: DOMPurify | undefined

/** What is left of a text from outside when it can no longer run, ask for input or leave its place. */
export function clean(html: string) {
  if (!purify) {
    purify = createPurify(window)
    purify.addHook('afterSanitizeAttributes', cleanElement)
  }
  return purify.sanitize(withoutFrames(html), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog', 'map', 'area'],
    FORBID_ATTR: ['class', 'id', 'name', 'srcset', 'autoplay', 'tabindex', 'popover'],
    ALLOW_DATA_ATTR: false,
  })
}
