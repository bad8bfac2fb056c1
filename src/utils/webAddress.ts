/** Whether a text from outside is the address of a web page, not of a script, a file or another app. */
export function isWebAddress(address: string): boolean {
  try {
    return ['http:', 'https:'].includes(new URL(address).protocol)
  } catch {
    return false
  }
}
