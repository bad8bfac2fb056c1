import type { Plugin } from 'postcss'

const sides = ['top', 'right', 'bottom', 'left']

/**
 * Turns `24rpx` (750 to the screen's width) into a length that follows the phone-wide column. Web views of early 2020 don't
 * know `inset`, and the build itself puts the four sides in its place only where they hold no variable.
 */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration, { list }) {
      if (declaration.value.includes('rpx')) {
        declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
      }
      if (declaration.prop !== 'inset') return
      const [top = '', right = top, bottom = top, left = right] = list.space(declaration.value)
      const values = [top, right, bottom, left]
      declaration.replaceWith(sides.map((prop, side) => declaration.clone({ prop, value: values[side] })))
    },
  }
}
