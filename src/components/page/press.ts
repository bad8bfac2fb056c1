import { inject } from 'vue'
import { type ApiResponse, succeeded } from '@/utils/request'
import { agreed, useSubmit } from '@/utils/useSubmit'
import { faultIn, formKey } from '../form/field'

/** What a button is, before it does anything. */
interface Button<Row> {
  text: string
  type?: 'default' | 'primary' | 'danger'
  when?: (row: Row) => unknown
  /** Why this user cannot do it now: the button is pale, and a tap says so. */
  barred?: (row: Row) => string | undefined
  /** What else must hold; a text says what does not. */
  check?: (row: Row, before: Row) => Promise<string | undefined> | string | undefined
  /** A question to answer first; `before` is the record as it was loaded. */
  ask?: string | ((row: Row, before: Row) => string | undefined)
}

interface Runs<Row> {
  /** What the tap does in the app: it opens a page, say. */
  run: (row: Row) => unknown
  call?: undefined
}

interface Calls<Row> {
  /** What the tap asks of the server; `before` is the record as it was loaded. */
  call: (row: Row, before: Row) => Promise<ApiResponse>
  run?: undefined
  /** Told while the server is at work. */
  waiting?: string
  /** Told after success. */
  done?: string
  /** Global event that tells other pages of the success. */
  event?: string
}

/** What can be done with a record of a list, which is loaded anew after a call. */
export type RecordButton<Row extends object> = Button<Row> & (Runs<Row> | Calls<Row>)

/** What can be done with the record of a page, once its fields hold and their files are stored. */
export type PageButton<Row extends object> = Button<Row> & {
  /** Does not ask what is missing in the fields. */
  unchecked?: boolean
} & (
    | Runs<Row>
    | (Calls<Row> & {
        /**
         * After success: how many pages to go back (one when left out, 0 shows the record anew), or a way elsewhere,
         * which is told what the server has stored.
         */
        leave?: number | ((stored: never) => unknown)
        /** Milliseconds before that; see `useSubmit`. */
        pause?: number
        /** Whether the call makes a record, where it may also change one that is there; see `useSubmit`. */
        single?: (row: Row) => boolean
      })
  )

type Leave = number | ((stored: unknown) => unknown) | undefined

/**
 * What a tap on such a button does, in lists and on pages alike.
 * `reload` shows what a call has changed: where it answers a promise, nothing can be done on the page until then.
 * `refused` follows a refusal, for somebody else may have been quicker.
 */
export function usePress<Row extends object>(reload: () => unknown, refused: (reply: ApiResponse) => unknown = reload) {
  const form = inject(formKey, undefined)
  const { sending, submit } = useSubmit()

  async function press(button: PageButton<Row>, row: Row, before = row, sent?: object) {
    function check() {
      const barred = button.barred?.(row)
      return (button.unchecked ? barred : faultIn(form, barred)) || button.check?.(row, before)
    }
    const ask = () => (typeof button.ask === 'function' ? button.ask(row, before) : button.ask)
    const doubts = { check, ask }
    if (button.run) return (await agreed(doubts)) && button.run(row)

    const { call, event, waiting, leave, pause, single, done = leave === 0 ? '操作成功' : undefined } = button
    // Without another one, `before` is the record that the page has changed.
    const opened = before === row ? undefined : before
    async function send() {
      const reply = await call(row, before)
      if (!succeeded(reply)) void refused(reply)
      return reply
    }
    const onward = leave === 0 ? { stay: reload } : { leave: leave as Leave, pause }
    return submit(send, { ...doubts, event, waiting, sent, done, single: single?.(row), before: opened, ...onward })
  }

  /** The same for a row of a list. Whatever is being filled in beside the list is neither asked for nor sent. */
  const tap = (button: RecordButton<Row>, row: Row) =>
    press({ ...button, leave: 0, unchecked: true } as PageButton<Row>, row, row, row)

  return { sending, press, tap }
}
