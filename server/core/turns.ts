/** Does one thing after the other, whatever becomes of those before. */
export function inTurn() {
  let last: Promise<unknown> = Promise.resolve()
  return function next<Result>(work: () => Result | Promise<Result>): Promise<Result> {
    const done = last.then(work, work)
    last = done
    return done
  }
}
