/** Whoever asks again while an answer is on its way gets that same answer: a form has many fields of one dictionary. */
export function shareCalls() {
  const underWay = new Map<string, Promise<unknown>>()

  return <Answer>(key: string, call: () => Promise<Answer>): Promise<Answer> => {
    if (!underWay.has(key))
      underWay.set(
        key,
        call().finally(() => underWay.delete(key)),
      )
    return underWay.get(key) as Promise<Answer>
  }
}
