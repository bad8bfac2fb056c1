const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter('zh', { granularity: 'word' }) : undefined

/** The words of a text that has no blanks between them; older phones know only the whole. */
export const wordsIn = (text: string) =>
  segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : [text]
