/*
 * Serves each kind of persons that has records of its own, with the same routes for all. A save
 * brings two JSON texts, one for the person and one for the record, which go into two tables
 * joined by the number. Lists are joined again on each call. One more route completes several
 * records of a family member at once, going through the same save methods.
 */
import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import { type KindKey, kindOf } from '../../../src/api/citydata/personKinds'
import { together } from '../../../src/components/person/person'
import { readSave } from '../../../src/utils/readJson'
import { renewNumbers } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { helps, labelsOf, recorded } from './labels'
import { peopleOf, soughtBy, takenOut } from './people'
import { samples } from './samples'

/** Answers, with what tells more of a "yes". */
const answers = [
  ['isCrimeHistory', 'crimeInfo'],
  ['isCrimeAgain', 'crimeChargeAgain'],
  ['isCorrectionGroup', 'groupMember'],
  ['isLackMe', 'lackManageReason'],
  ['isMakeTrouble', 'makeTroubleTimes'],
]

/** Days that have been compared, the first one first. */
const periods = [
  ['sentenceStarrtDate', 'sentenceEndDate'],
  ['correctionStartDate', 'correctionEndDate'],
]

type Texts = Record<string, string>
type Records = Record<string, { payLoad: PeopleLabelRecord }>

/** A person and what is recorded of them as one of a kind: entered together, listed as one. */
function serve(server: Server, key: KindKey) {
  const { resource, payload = '' } = kindOf(key)
  const name = `citydata/${resource}`
  const own = samples.filter((sample) => sample.key === key)
  const table = server.table<PeopleLabelRecord>(name, {
    see: 'city',
    change: 'city',
    persons: [...together, ...answers, ...periods],
    rows: own.map(({ label }) => label),
  })
  renewNumbers(server.accounts, () => table.all)
  const people = peopleOf(server)
  for (const { person } of own) people.add(person)
  const labels = labelsOf(server, key)
  // When an account is closed, the records its holder helps with are looked up, and each is handed
  // to passOn, which leaves the other helpers or names a colleague.
  server.accounts.whenClosed((user) => table.all.filter((label) => helps(server, label, user)), labels.passOn)
  const { city } = server

  function save(call: Call) {
    const { basicInfo, [payload]: info } = call.body<Texts>()
    const [person, label] = [readSave<BasePerson>(basicInfo), readSave<PeopleLabelRecord>(info)]
    if (!person || !label) throw refuse('提交的信息不完整')
    // Settles the number before anything is written: the person's own if sent, otherwise the
    // document in the record. A document held under another name is refused here.
    const known = people.withDocument(person, label.idcard)
    // An id means the page had opened an existing record. If none is left under this number,
    // saving would bring it back unasked; without an id it may begin anew.
    if (label.id && !labels.find(known.idcard)) throw takenOut()
    // The person goes first: saving the record sets the kind's flag on the person and takes the
    // name for messages to helpers, and for a newcomer neither would be found yet.
    people.save(call, known)
    labels.save(call, known.idcard, { ...label, dataStatus: '已完善' })
    return true
  }
  city.post(name, save)
  // With basicInfo both halves are saved as by a POST; any other body is a change to the record
  // alone.
  city.put(name, (call) => ('basicInfo' in call.body() ? save(call) : table.change(call, call.body())))

  city.get(`${name}/getByIdCard`, ({ query }) => labels.find(query.idCard) ?? null)
  city.post(`${name}/page`, ({ body }) => {
    const { fullName: sought, ...paging } = body<Texts>()
    const isSought = soughtBy(sought)
    // Each row starts from the record, so one whose person isn't found is still listed, with an
    // empty name.
    const rows = labels.all().map(({ id, idCard, nameChinese }) => {
      const {
        fullName = '',
        otherName,
        deptName,
        birthday,
        sex,
        tel,
      } = people.find(idCard) ?? ({} as Partial<BasePerson>)
      return { ldId: id, idCard, idcard: idCard, nameChinese, fullName, otherName, deptName, birthday, sex, tel }
    })
    // Somebody from abroad is found by each of the names.
    const found = rows.filter(({ idCard, fullName, otherName, nameChinese }) =>
      isSought(idCard, fullName, otherName, nameChinese),
    )
    // Paged only after the search, so the total counts the matches and not the whole register.
    return pageOf(found, paging)
  })
}

export default (server: Server) => {
  for (const key of recorded) serve(server, key)

  /** Completes what is recorded of a family member; `baseInfo` is the person's own record. */
  server.city.post('citydata/dxbasefamily/updateFamilyMembers', (call) => {
    const people = peopleOf(server)
    for (const [name, { payLoad }] of Object.entries(call.body<Records>() as Records)) {
      // A name that is no recorded kind, such as baseInfo, gives no key, and the entry is then
      // saved as the person.
      const key = recorded.find((one) => one === name)
      const labels = key && labelsOf(server, key)
      // Without an id somebody comes back who was taken out of the kind.
      const known = labels && payLoad.id ? labels.find(payLoad.idCard) : people.find(payLoad.idCard ?? payLoad.idcard)
      if (!known) throw refuse('该记录不存在或已被删除')
      if (labels) labels.save(call, payLoad.idCard!, { ...payLoad, dataStatus: '已完善' })
      else people.save(call, payLoad, { hjCzStatus: '已完善' })
    }
    return true
  })
}
