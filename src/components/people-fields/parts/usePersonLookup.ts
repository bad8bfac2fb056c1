import { nextTick, onScopeDispose, type Ref, ref, watch } from 'vue'
import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import { showToast } from '@/platform/feedback'
import { idCardError, isMasked } from '@/utils/idCard'
import { readIdCardPhoto } from '@/utils/idCardPhoto'
import { succeeded } from '@/utils/request'
import { takePhoto } from '@/utils/takePhoto'
import { enteringDepartment } from '@/components/person/enteringDepartment'
import { blankFlags, gapsIn, personOfCard, personOfNumber, storedPerson } from '@/components/person/person'

export interface LookupEvents {
  /** A lookup begins. Where the number is another one than before, so is the person. `card` is what theirs says. */
  seek: [card?: BasePerson]
  /** The person of the number, as forms hold one. */
  getPerInfo: [person: BasePerson]
}

/** Hands over the person of an ID number: the one in the register, or else a new one. */
export function usePersonLookup(
  idcard: Ref<string>,
  emit: <Name extends keyof LookupEvents>(name: Name, ...found: LookupEvents[Name]) => void,
) {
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

  async function find(known: BasePerson, card?: BasePerson) {
    const mine = ++latest
    emit('seek', card)
    finding.value = true
    const [reply, department] = await Promise.all([
      peopleApi.getByIdCard(known.idcard).catch(() => undefined),
      enteringDepartment(),
    ])
    if (mine !== latest) return
    finding.value = false
    if (!reply) return
    if (!succeeded(reply)) return showToast(reply.msg || '查询失败，请稍后再试')
    const stored = reply.data?.data
    if (!stored) showToast('系统中没有此人，请继续填写')
    const person = stored ? storedPerson(stored) : { ...blankFlags, ...department }
    emit('getPerInfo', { ...person, ...gapsIn(person, known) } as BasePerson)
  }

  function query() {
    const number = idcard.value
    // Nobody is registered under a number with stars.
    const error = isMasked(number) ? '身份证号已隐藏，无法查询' : idCardError(number)
    if (error) showToast(error)
    else void find(personOfNumber(number))
  }

  async function readCard() {
    const mine = latest
    // Some browsers never tell that no photo was taken: the button waits only for a photo that is there.
    const photo = await takePhoto()
    if (!photo) return
    reading.value = true
    const text = await readIdCardPhoto(photo)
    reading.value = false
    if (!text || mine !== latest) return
    idcard.value = text.idcard
    await nextTick()
    const card = personOfCard(text)
    void find(card, card)
  }

  return { finding, reading, query, readCard: () => void readCard() }
}
