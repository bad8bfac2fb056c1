type Fields = Record<string, unknown>

/** The `code` of a refusal that follows from what others have changed: the form takes that in, see `pageRecord`. */
export const outdated = 409

/** Phones and servers send a number now as such, now as text, and nothing as a blank. */
export const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

const isTelling = (value: unknown) => /\p{Script=Han}|^1\d{10}$|^\d{4}-\d\d-\d\d/u.test(String(value))

/**
 * Of fields that belong together, the first tells whom or what the others are about: a phone goes with the name beside
 * which it was entered. Where that was changed here and another one by somebody else, or the reverse, neither is right
 * with the rest. Answers what to tell of it: `now` is what is stored, `given` what was entered, `isOwn` what of it is new.
 */
export function tornApart(
  groups: readonly (readonly string[])[],
  now: Fields,
  given: Fields,
  isOwn: (field: string) => boolean,
) {
  for (const group of groups) {
    const changed = group.filter((name) => name in given && !same(now[name], given[name]))
    const others = changed.filter((name) => !isOwn(name))
    if (changed[0] !== group[0] || !others.length || others.length === changed.length) continue
    const [entered] = changed.filter(isOwn).flatMap((name) => (isTelling(given[name]) ? [`与“${given[name]}”`] : []))
    const values = others.map((name) => now[name]).filter(isTelling)
    return `他人刚刚修改了${entered ?? ''}相关的内容${values.length ? `（${values.join('、')}）` : ''}，请核对后再提交`
  }
}
