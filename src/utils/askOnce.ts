/**
 * Answers are asked for once and shared, also by those who ask while the first is on its way: a form has many fields
 * of one dictionary. Nothing (`undefined`) and failures are not kept.
 */
export function askOnce() {
  let answers = new Map<string, Promise<unknown>>()

  function once<Answer>(key: string, ask: () => Promise<Answer | undefined>): Promise<Answer | undefined> {
    // A reply that arrives after `forget` belongs to the answers of before.
    const own = answers
    const known = own.get(key) as Promise<Answer | undefined> | undefined
    if (known) return known
    const asked = ask()
    own.set(key, asked)
    const drop = () => own.delete(key)
    asked.then((answer) => answer === undefined && drop(), drop)
    return asked
  }
  const forget = () => void (answers = new Map())

  return { once, forget }
}
