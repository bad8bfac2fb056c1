/**
 * Whether the user holds one of these role codes, which settings write without their "DX", in a list or joined by ",".
 * Undefined where none is named.
 */
export function holdsOne(roles: string | string[] | undefined, permissions: Record<string, true>) {
  const codes = String(roles ?? '')
    .split(',')
    .filter(Boolean)
  return codes.length ? codes.some((role) => permissions[`DX${role}`]) : undefined
}
