/**
 * Answers are asked for once and shared, also by those who ask while the first is on its way: a form has many fields
 * of one dictionary. Failures are not kept.
 */
export function askOnce() {
  let answers = new Map<string, Promise<unknown>>()

  function once<Answer>(key: string, ask: () => Promise<Answer>): Promise<Answer> {
    // A reply that arrives after `forget` belongs to the answers of before.
    const own = answers
    const known = own.get(key) as Promise<Answer> | undefined
    if (known) return known
    const asked = ask()
    own.set(key, asked)
    asked.catch(() => own.delete(key))
    return asked
  }
  const forget = () => void (answers = new Map())

  return { once, forget }
}
