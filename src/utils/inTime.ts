/** The answer, or nothing when it fails or takes longer than so many milliseconds. */
export const inTime = <Answer>(answer: Promise<Answer>, most: number) =>
  Promise.race([
    answer.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), most)),
  ])
