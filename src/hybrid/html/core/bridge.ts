import '@/platform/polyfills'
import '@/platform/look'
/**
 * A local page's line to the app's web view that shows it. Both have the same origin; others are neither told nor
 * heard. What travels: `{ data }` a payload for the screen that opened the page, `{ back: true }` and `{ open: url }`
 * to move in the app; from the app `{ call, argument }` runs one of the functions that the page offers.
 */
const send = (message: object) => parent.postMessage(message, location.origin)

export const post = (payload: unknown) => send({ data: payload })
export const goBack = () => send({ back: true })
export const openPage = (url: string) => send({ open: url })

// oxlint-disable-next-line typescript/no-explicit-any -- each function has its own argument
export function offer(functions: Record<string, (argument: any) => void>) {
  addEventListener('message', ({ source, origin, data }) => {
    if (source !== parent || origin !== location.origin || !Object.hasOwn(functions, data?.call)) return
    functions[data.call]!(data.argument)
  })
}
