/** An answer that says no: the text is shown to the user as it is. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status = 200,
    readonly code = 1,
  ) {
    super(message)
  }
}

/**
 * `throw refuse('该记录不存在')` answers code 1 with that text. A status is for what the app treats on its own:
 * 401 not signed in, 424 session over, 426 signed out with a reason, 500 a failure.
 */
export const refuse = (text: string, status?: number, code?: number) => new Refusal(text, status, code)
