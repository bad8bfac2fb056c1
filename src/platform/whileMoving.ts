const patience = 60_000

/**
 * Sends or fetches something large. A slow network may take its time; one on which nothing moves any more has failed.
 * The transfer calls `moved` with each bit of progress, and ends when its signal says so.
 */
export async function whileMoving<Result>(
  signal: AbortSignal | undefined,
  transfer: (signal: AbortSignal, moved: () => void) => Promise<Result>,
): Promise<Result> {
  const stalled = new AbortController()
  const stop = () => stalled.abort()
  let timer = setTimeout(stop, patience)
  const moved = () => {
    clearTimeout(timer)
    timer = setTimeout(stop, patience)
  }
  signal?.addEventListener('abort', stop)
  if (signal?.aborted) stop()
  try {
    return await transfer(stalled.signal, moved)
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', stop)
  }
}
