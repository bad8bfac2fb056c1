/** A length for an inline style: "80rpx" follows the screen's width like those in style sheets. */
export const cssLength = (length: string) => length.replace(/([\d.]+)rpx/g, 'calc($1 * var(--rpx))')
