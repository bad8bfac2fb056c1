import { Image } from '@tiptap/extension-image'
import { TextAlign } from '@tiptap/extension-text-align'
import { StarterKit } from '@tiptap/starter-kit'
import { Extension, type Extensions, Mark, Node } from '@tiptap/vue-3'
import { clean } from '@/components/text/parts/clean'

/**
 * Texts are stored as plain HTML: strong, em, ins, h2, hr, img, and `text-align` on a line.
 * They may also come from elsewhere, with colours and tables that this editor has no tools for; those stay.
 */

const bodyOf = (html: string) => new DOMParser().parseFromString(clean(html), 'text/html').body

const withTools = /^(font-weight|font-style|text-decoration|text-align)/
const otherStyle = (element: HTMLElement) => {
  const rules = (element.getAttribute('style') ?? '').split(';').map((rule) => rule.trim())
  return rules.filter((rule) => rule && !withTools.test(rule)).join(';') || null
}

const Underline = Mark.create({
  name: 'ins',
  parseHTML: () => [
    { tag: 'ins' },
    { tag: 'u' },
    { style: 'text-decoration', consuming: false, getAttrs: (value) => value.includes('underline') && null },
  ],
  renderHTML: ({ HTMLAttributes }) => ['ins', HTMLAttributes, 0],
})

const OtherMark = Mark.create({
  name: 'otherMark',
  excludes: '',
  addAttributes: () => ({
    tag: { rendered: false, parseHTML: (element) => element.tagName.toLowerCase() },
    style: { parseHTML: otherStyle },
    color: {},
    size: {},
  }),
  parseHTML: () => [
    { tag: 'span', getAttrs: (element) => !!otherStyle(element) && null },
    { tag: 'font, small, sub, sup, mark' },
  ],
  renderHTML: ({ mark, HTMLAttributes }) => [mark.attrs.tag as string, HTMLAttributes, 0],
})

const OtherBlock = Node.create({
  name: 'otherBlock',
  group: 'block',
  atom: true,
  addAttributes: () => ({ html: { rendered: false, parseHTML: (element) => element.outerHTML } }),
  parseHTML: () => [{ tag: 'table, video, audio, details, dl, figure' }],
  renderHTML: ({ node }) => bodyOf(node.attrs.html as string).firstElementChild as HTMLElement,
  renderText: ({ node }) => bodyOf(node.attrs.html as string).textContent,
})

const OtherStyle = Extension.create({
  name: 'otherStyle',
  addGlobalAttributes: () => [
    {
      types: ['paragraph', 'heading', 'image'],
      attributes: {
        otherStyle: {
          parseHTML: otherStyle,
          renderHTML: ({ otherStyle }) => (otherStyle ? { style: otherStyle as string } : {}),
        },
      },
    },
  ],
})

export const extensions: Extensions = [
  StarterKit.configure({ underline: false, link: { openOnClick: false, autolink: false, linkOnPaste: false } }),
  Image.configure({ inline: true, allowBase64: true }),
  TextAlign.configure({ types: ['heading', 'paragraph'] }),
  Underline,
  OtherMark,
  OtherBlock,
  OtherStyle,
]

const lines = 'p, h1, h2, h3, h4, h5, h6'

/** A stored or pasted text as the editor reads it. */
export function readHtml(html: string) {
  const body = bodyOf(html)
  for (const box of body.querySelectorAll('div')) {
    if (box.querySelector(`${lines}, div, ul, ol, table, blockquote, pre, hr`)) continue
    const line = document.createElement('p')
    line.style.cssText = box.style.cssText
    line.append(...box.childNodes)
    box.replaceWith(line)
  }
  // A break at the end of a line shows nothing; the editor would show one more line.
  for (const line of body.querySelectorAll(lines)) if (line.lastChild?.nodeName === 'BR') line.lastChild.remove()
  return body.innerHTML
}

/** The editor's text as it is stored; the empty text when nothing is left of it. */
export function storedHtml(html: string) {
  const body = bodyOf(html)
  while (body.lastElementChild?.matches('p:empty')) body.lastElementChild.remove()
  for (const line of body.querySelectorAll(lines)) if (!line.hasChildNodes()) line.append(document.createElement('br'))
  return body.innerHTML
}
