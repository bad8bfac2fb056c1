/** What the next calls of a path meet instead of, or before, their answer. For trying refusals and slow networks. */
export interface Interference {
  method: string
  /** As the call names it, or its beginning: `core/servicefeedback`. */
  path: string
  status?: number
  msg?: string
  delay?: number
  times?: number
}
export const interference = async (_method: string, _path: string): Promise<Response | undefined> => undefined
