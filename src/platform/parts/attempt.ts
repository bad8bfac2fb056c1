/** Calls one of several listeners: when it fails, the others still hear of it and the caller goes on. */
export function attempt<Answer>(call: () => Answer): Answer | undefined {
  try {
    return call()
  } catch (error) {
    console.error('a listener failed', error)
    return undefined
  }
}
