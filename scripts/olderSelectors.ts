import type { Plugin } from 'vite'

/**
 * For web views of 2020 the build writes each rule with `:is()` a second time, in an older form that weighs as much as a
 * class: where both are known, it would win over rules that come later. Whoever knows `:is()` knows this property too.
 */
export function olderSelectors(): Plugin {
  return {
    name: 'older-selectors',
    enforce: 'post',
    generateBundle(_, files) {
      for (const file of Object.values(files))
        if (file.type === 'asset' && file.fileName.endsWith('.css'))
          file.source = String(file.source).replaceAll(
            /[^{};]*:-webkit-any\([^{}]*\{[^{}]*\}/g,
            '@supports not (aspect-ratio:1){$&}',
          )
    },
  }
}
