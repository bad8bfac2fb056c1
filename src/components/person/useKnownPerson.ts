import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { showModal, showToast } from '@/platform/feedback'
import { readSave } from '@/utils/readJson'
import { type ApiResponse, type RequestFailure, succeeded } from '@/utils/request'
import { outdated } from '@/utils/together'
import { gapsIn, mismatch, personOfNumber, sentPerson, typedSince, withTyped } from './person'

/** Somebody on a form, with whatever else is recorded of them. */
export interface Entered {
  /** Of somebody new, the number under which they were sent. */
  id?: string
  person: Partial<BasePerson>
  /** The number for which the form was filled in. */
  of?: string
  /** The register has told all that it knows of it. */
  isKnown?: boolean
  /** The card was somebody else's, and the user has yet to say whether the rest is about them. */
  isMixed?: boolean
  /** All of it as it was sent last: the reply may be lost. */
  sent?: string
}

const textOf = (entry: Entered) => JSON.stringify({ ...entry, isKnown: true, sent: undefined })

/** What the register may have of this entry though no reply came. */
export function sentOf<Entry extends Entered>({ sent, person }: Entry): Partial<Entry> {
  const entry = readSave<Entry>(sent)
  return entry && entry.person.idcard === person.idcard ? entry : {}
}

const whoIs = ({ idcard, fullName }: Partial<BasePerson>) => `${idcard} ${fullName}`

export interface Ways<Entry extends Entered, Found extends { person?: Partial<BasePerson> | null }> {
  /** What a form begins with. */
  begin: () => Partial<Entry> & Entered
  /** All that the register knows of a number, at once. */
  find: (idCard: string) => Promise<ApiResponse<Found | null>>
  /** Puts what is recorded besides the person on the form; what was entered there stays. `before` is what there was. */
  put: (entry: Entry, before: Entry, found: Found) => void
  /** Whether nothing was recorded of them yet that this form would change. */
  isNew?: (before: Entry) => boolean
  /** What is set in whoever was found. */
  found?: Partial<BasePerson>
}

/**
 * Whoever enters a person, in whichever wizard, does so by this. The register may know them: then nothing that is
 * recorded is lost but what was entered anew, and `before` becomes the record that was found. What could not be found
 * out is asked again, and never taken for a "no".
 */
export function useKnownPerson<Entry extends Entered, Found extends { person?: Partial<BasePerson> | null }>({
  begin,
  find,
  put,
  isNew = () => false,
  found,
}: Ways<Entry, Found>) {
  /** What is being found out. */
  let asking: { idcard?: string; answer?: Promise<string | undefined> } = {}
  /** A card is being gone through. */
  let reading: Promise<void> | undefined
  /** What the user has completed on another page is being fetched. */
  let renewing: Promise<void> | undefined

  /** Whether the same is sent once more, and the register has nobody else's word on them. What was changed is a change. */
  async function isOwn(entry: Entry, before: Entry) {
    if (textOf(entry) !== entry.sent) return false
    const reply = await find(entry.person.idcard!)
    const known = reply.data?.person
    const entered = Object.entries(typedSince(sentPerson(before.person), sentPerson(entry.person)))
    if (!succeeded(reply)) return false
    return !known || entered.every(([name, value]) => !(name in known) || known[name] == value)
  }

  /** A number is corrected: what the one before has told goes with it, what was entered stays. */
  function hold(entry: Entry, before: Entry) {
    const { person, of } = entry
    if (of && of !== person.idcard) {
      const told = { ...before.person, ...personOfNumber(of) }
      const entered = typedSince(sentPerson(told), sentPerson(person))
      before.person = begin().person
      entry.person = { ...begin().person, ...entered, idcard: person.idcard }
      entry.isKnown = false
    }
    entry.of = person.idcard
  }

  /** Nobody but the user knows: they may have taken the wrong card first, or go on with the next person. */
  async function askWhose(entry: Entry, before: Entry) {
    const content = `证件已换成${entry.person.fullName}的，之前填写的内容是否保留？`
    const { cancel } = await showModal({ title: '提示', content, confirmText: '保留', cancelText: '清空' })
    if (cancel) Object.assign(entry, begin(), { person: { ...before.person } })
    delete entry.isMixed
  }

  /** What a card says replaces what was typed. */
  async function read(entry: Entry, before: Entry, card: BasePerson) {
    const { of } = entry
    const former = before.person.fullName
    hold(entry, before)
    const isLeft = Object.keys(typedSince(before.person, entry.person)).some((name) => !(name in card))
    for (const one of [entry, before]) Object.assign(one.person, card)
    if (!isLeft || !former || former === card.fullName || of === card.idcard) return
    entry.isMixed = true
    await askWhose(entry, before)
  }

  /** Takes the person of the number; answers why it can't be the one who was entered. */
  function adopt(entry: Entry, before: Entry, person: Partial<BasePerson>) {
    const { person: sent } = sentOf(entry)
    const typed: Partial<BasePerson> = typedSince(before.person, entry.person, person, sent)
    if (before.person.id) entry.person = { ...person, ...typed }
    else {
      const isStranger = person.id && !(sent && whoIs(person) === whoIs(sent))
      const reason = isStranger ? mismatch(person, typed) : undefined
      if (reason) return reason
      entry.person = withTyped({ ...person, ...(person.id && found) }, typed)
    }
    before.person = person
  }

  async function ask(entry: Entry, before: Entry, idcard: string) {
    const mine = asking
    const reply = await find(idcard)
    if (mine !== asking || entry.person.idcard !== idcard) return
    if (!succeeded(reply)) return reply.msg || '加载失败，请检查网络'
    const { person } = reply.data!
    const reason = person ? adopt(entry, before, person) : undefined
    if (reason) return reason
    put(entry, before, reply.data!)
    entry.isKnown = true
  }

  /** Finds out what isn't known yet; answers why the person can't be stored. */
  async function settle(entry: Entry, before: Entry) {
    hold(entry, before)
    const { idcard = '', id } = entry.person
    if (entry.isKnown) return
    if (!id) for (const one of [entry, before]) Object.assign(one.person, gapsIn(one.person, personOfNumber(idcard)))
    if (asking.idcard !== idcard) {
      const mine = (asking = { idcard } as typeof asking)
      mine.answer = ask(entry, before, idcard).finally(() => mine === asking && (asking = {}))
    }
    return asking.answer
  }

  /** The same while one goes on: what fails is asked again before anything is stored. */
  async function follow(entry: Entry, before: Entry) {
    const reason = await settle(entry, before).catch((failure: RequestFailure | Error) => {
      if (failure instanceof Error) console.error(failure)
      else failure.told = true
    })
    if (reason) showToast(reason)
  }

  /** What is recorded has changed since. */
  function renew(entry: Entry, before: Entry) {
    asking = {}
    entry.isKnown = false
    renewing = follow(entry, before)
  }

  return {
    renew,
    /** The events of the field with the number. */
    lookup: (entry: Entry, before: Entry) => ({
      seek(card?: BasePerson) {
        if (card) reading = read(entry, before, card)
        else hold(entry, before)
      },
      async getPerInfo(person: BasePerson) {
        await reading
        const reason = adopt(entry, before, person)
        if (reason) showToast(reason)
        else void follow(entry, before)
      },
    }),
    /** A step shows: from the second one on it is clear whose number it is. The phone may have ended the app before. */
    goOn: (step: number, entry: Entry, before: Entry) =>
      void (entry.isMixed ? askWhose(entry, before) : step && follow(entry, before)),
    /** Passes on what the server says. What others have changed is there at once, and the page needn't look for it. */
    heard(entry: Entry, before: Entry, reply: ApiResponse) {
      if (Number(reply.code) !== outdated) return reply
      renew(entry, before)
      return { ...reply, code: 1 }
    },
    /** What must hold before it is sent: nothing is stored that the user hasn't seen. */
    async check(entry: Entry, before: Entry) {
      await renewing
      // A colleague may have entered somebody new meanwhile; what was sent before may be stored.
      if ((!entry.person.id || isNew(before) || entry.sent) && !(await isOwn(entry, before))) entry.isKnown = false
      const then = textOf(entry)
      const reason = await settle(entry, before)
      if (reason || !entry.isKnown) return reason ?? '请稍后再试'
      if (textOf(entry) !== then) return '已补充系统中的资料，请核对后再提交'
      entry.sent = then
      // Should a colleague enter somebody new just now, only what was entered here is added: see `once`.
      if (!before.person.id) before.id = entry.person.idcard
    },
  }
}
