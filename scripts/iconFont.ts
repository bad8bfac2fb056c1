import { Buffer } from 'node:buffer'
import type { Plugin } from 'vite'

/**
 * The controls bring their icons as a font written into the style, a quarter of all that the first page would load.
 * As a file of its own it comes when an icon shows. The second source, on somebody else's server, is left out.
 */
export function iconFont(): Plugin {
  return {
    name: 'icon-font',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!/\/vant\/es\/icon\/index\.css/.test(id)) return undefined
      return code.replace(
        /url\(data:font\/woff2;[^,]*base64,([^)]+)\)([^,]*),[^}]+/,
        (_, font: string, format: string) => {
          const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
          return `url(__VITE_ASSET__${file}__)${format}`
        },
      )
    },
  }
}
