/** As much of a long text as a list shows. */
export const brief = (text: string | null | undefined) =>
  text && text.length >= 20 ? `${text.slice(0, 20)}...` : (text ?? '')
