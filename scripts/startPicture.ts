import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const inline = (file: string) => `data:image/png;base64,${readFileSync(`public${file}`, 'base64')}`

/**
 * Lets the document show its start picture at once: the picture lies within it, the app's own style, which in the head
 * would hold it up, is asked for early and counts from below it, and the scripts come last.
 */
export function startPicture(): Plugin {
  return {
    name: 'start-picture',
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        const [picture] = html.match(/(?<=id="splash"[^]*<img src=")\/static\/.*?(?=")/) ?? []
        if (!picture) return html
        const styles = html.match(/<link rel="stylesheet"[^>]*>/g) ?? []
        const early = styles.map((style) => style.replace('rel="stylesheet"', 'rel="preload" as="style"'))
        return styles
          .reduce((rest, style) => rest.replace(style, ''), html)
          .replaceAll(/<(script type="module"|link rel="modulepreload")/g, '$& fetchpriority="low"')
          .replace('<script type="module"', `${early.join('')}\n    $&`)
          .replace('<div id="app">', `${styles.join('')}\n    $&`)
          .replace(picture, inline(picture))
      },
    },
  }
}
