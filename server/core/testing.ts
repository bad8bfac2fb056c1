import { refuse } from './refusal'

/** What the next calls of a path meet before their answer: for trying refusals, failures and slow networks. */
export interface Disturbance {
  /** "GET", "POST"… or any. */
  method?: string
  /** The path of the call or its beginning, without `/api/`: `core/servicefeedback`. */
  path: string
  /** Refuses with this text. */
  msg?: string
  /** HTTP status of the refusal; 200 is a plain refusal with code 1. */
  status?: number
  /** Milliseconds before anything happens. */
  delay?: number
  /** How many calls are disturbed; one. */
  times?: number
}

/** Only for trying things out: in tests and while developing. */
export const testing = import.meta.env?.DEV === true || process.env.VELMORA_TEST === '1'

export class Disturbances {
  private waiting: (Disturbance & { times: number })[] = []

  add(disturbance: Partial<Disturbance>) {
    if (!disturbance.path) throw refuse('path is missing')
    this.waiting.push({ ...disturbance, path: disturbance.path, times: disturbance.times ?? 1 })
  }

  async meet({ method, url }: Request) {
    const path = new URL(url).pathname.replace('/api/', '')
    const found = this.waiting.find((one) => path.startsWith(one.path) && (one.method ?? method) === method)
    if (!found) return
    if (--found.times <= 0) this.waiting.splice(this.waiting.indexOf(found), 1)
    if (found.delay) await new Promise((resolve) => setTimeout(resolve, found.delay))
    if (found.msg !== undefined || found.status) throw refuse(found.msg ?? '服务器繁忙，请稍后再试', found.status)
  }
}
