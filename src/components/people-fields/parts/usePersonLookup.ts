import { inject, nextTick, onScopeDispose, type Ref, ref, watch } from 'vue'
import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import { formKey } from '@/components/form/field'
import { showToast } from '@/platform/feedback'
import { idCardError, isMasked } from '@/utils/idCard'
import { isMissing } from '@/utils/validate'
import { readIdCardPhoto } from '@/utils/idCardPhoto'
import { succeeded } from '@/utils/request'
import { takePhoto } from '@/utils/takePhoto'
import { ownDepartment } from '@/components/person/ownDepartment'
import { blankFlags, personOfCard, personOfNumber, storedPerson, typedSince } from '@/components/person/person'

type Values = Record<string, unknown>

/**
 * Hands over the person of an ID number: the one in the register, or else a new one. The page puts that record in
 * the place of its own, so it carries along what the user has typed on the form.
 */
export function usePersonLookup(
  idcard: Ref<string>,
  handOver: (person: BasePerson, stored?: BasePerson | null) => void,
) {
  const form = inject(formKey, undefined)
  let handed: Values = {}

  const held = (): Values => ({ ...form?.model })

  const finding = ref(false)
  const reading = ref(false)
  let latest = 0
  // An answer for another number than the one that stands there now is dropped, as is one for a page that was left.
  function drop() {
    latest++
    finding.value = false
  }
  watch(idcard, drop)
  onScopeDispose(drop)

  async function find(known: BasePerson, blank = {}) {
    const mine = ++latest
    const before = held()
    finding.value = true
    const [reply, department] = await Promise.all([
      peopleApi.getByIdCard(known.idcard).catch(() => undefined),
      ownDepartment(),
    ])
    if (mine !== latest) return
    finding.value = false
    if (!reply) return
    if (!succeeded(reply)) return showToast(reply.msg || '查询失败，请稍后再试')
    const stored = reply.data?.data
    if (!stored) showToast('系统中没有此人，请继续填写')
    // What belongs to a stored record is nobody else's.
    const typed = before.id ? {} : typedSince(handed, held())
    // The photo that was just taken stays where the register has none, and so does all else.
    const gaps = Object.entries(typed).filter(([name]) => isMissing(stored?.[name]))
    const person = stored
      ? { ...storedPerson(stored), ...Object.fromEntries(gaps) }
      : { ...blank, ...department, ...typed, ...known }
    handed = { ...person, ...typedSince(before, held()), idcard: person.idcard }
    handOver({ ...handed } as BasePerson, stored)
  }

  function query() {
    const number = idcard.value
    // Nobody is registered under a number with stars.
    const error = isMasked(number) ? '身份证号已隐藏，无法查询' : idCardError(number)
    if (error) showToast(error)
    else void find(personOfNumber(number), blankFlags)
  }

  async function readCard() {
    const mine = latest
    // Some browsers never tell that no photo was taken: the button waits only for a photo that is there.
    const photo = await takePhoto()
    if (!photo) return
    reading.value = true
    const card = await readIdCardPhoto(photo)
    reading.value = false
    if (!card || mine !== latest) return
    idcard.value = card.idcard
    await nextTick()
    void find(personOfCard(card))
  }

  return { finding, reading, query, readCard }
}
