/*
 * Describes the four steps in which a family member is entered, from personal data to a closing
 * review. The steps work on the one `member` that is passed in: ticks write to its person directly
 * or go through `choose`, and the last step sets it against `before`. A new member gets the
 * relation rows as well, first to fill in and at the end to read.
 */
import type { Family } from '@/api/citydata/dxbasefamily'
import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { type KindKey, kindOf } from '@/api/citydata/personKinds'
import type { FormRow, FormStep } from '@/components/form/rows'
import { addressRows, asked, changed, personRows, relationRows, told } from '@/components/person/personRows'
import { reviewRows } from '@/components/person/review'
import { type Situation, situations } from '@/components/person/situations'
import type { Entered } from '@/components/person/useKnownPerson'
import kindRecords from './kindRecords.vue'
import { choose, isOne, memberKinds, type OfKinds } from './populationKinds'
import tickTiles from './tickTiles.vue'

/** A person with the kinds of which they are one; a new member with the family, too. */
export interface Member extends Entered, OfKinds {
  person: BasePerson
  family: Partial<Family>
}

/**
 * Laid over shared rows through `changed`, for what may be left blank in this wizard.
 */
const free = { required: false }
/** Answers to be ticked, and those among them that lead to more. */
const answers = (person: BasePerson, shown: Situation[], question = '') => ({
  label: '',
  control: tickTiles,
  // The person is the one given when the steps were built. If `member.person` is replaced by
  // another object, the steps must be built again, or ticks go to the old one.
  inputs: () => ({
    tiles: shown.map(({ flag, name }) => ({ id: flag, name: question + name })),
    // Flags may be numbers or text: `set` stores 1 or 0, `choose` stores '1' or '0'. `Number`
    // makes both count, and a flag never set gives NaN, which is not ticked.
    holds: (flag: string) => Number(person[flag]) === 1,
  }),
  on: { set: (flag: string, now: boolean) => (person[flag] = Number(now)) },
})
/**
 * Together with `plain` this splits `situations` without overlap, so a flag has its tile in just
 * one step. The rows of `detail` follow the tiles of this half.
 */
const explained = situations.filter(({ detail }) => detail)
const plain = situations.filter(({ detail }) => !detail)

const kindTiles = (member: Member): FormRow<Member> => ({
  label: '',
  prop: 'kinds',
  control: tickTiles,
  rules: {
    type: 'customRule',
    errorMessage: '请选择人员类型',
    // Asks the member and not the value of `kinds`, because a kind with a flag is held on the
    // person. One kind is enough.
    validate: () => memberKinds.some((key) => isOne(member, key)),
  },
  inputs: () => ({
    tiles: memberKinds.map((key) => ({ id: key, name: kindOf(key).name })),
    // Reads `member` anew at each call, since `choose` puts a new object in `member.kinds`; a copy
    // kept from before would show old ticks.
    holds: (key: KindKey) => isOne(member, key),
  }),
  on: { set: (key: KindKey, now: boolean) => choose(member, key, now) },
})

/**
 * The wizard of a member; somebody who joins a family is also asked for the relation. `lookup` is what follows when the
 * person of the ID number is found.
 */
export const memberSteps = (
  member: Member,
  before: Member,
  isNew: boolean,
  lookup: NonNullable<FormRow['on']>,
): FormStep<Member>[] => [
  {
    title: '个人信息',
    of: 'person',
    rows: [
      ...asked(
        changed(personRows, {
          idcard: { on: lookup },
          sex: free,
          birthday: free,
          nation: free,
          nativePlaceCode: free,
          maritalStatus: free,
          renovateAppearance: free,
          degreeEducation: free,
        }),
      ),
      ...(isNew ? relationRows : []),
    ],
  },
  {
    title: '基本信息',
    of: 'person',
    rows: [
      ...asked(
        changed(addressRows, { domicileCode: free, domicile: free, presentAddressCode: free, presentAddress: free }),
      ),
      { heading: '更多' },
      answers(member.person, explained),
      ...changed(
        explained.flatMap(({ detail }) => detail ?? []),
        { jfxx: { dictionary: 'zdjfxx' } },
      ),
    ],
  },
  {
    title: '人口标签',
    rows: [answers(member.person, plain, '是否'), { heading: '人员类型' }, kindTiles(member)],
  },
  {
    title: '信息完善',
    of: 'person',
    rows: [
      ...reviewRows<BasePerson>(member, before),
      ...(isNew ? told(relationRows).map((row) => ({ ...row, viewMode: true })) : []),
      {
        label: '',
        control: kindRecords,
        // A new member never counts as stored, even when the person found by ID number already has
        // an id.
        inputs: () => ({ member, stored: !isNew && !!member.person.id }),
      },
    ],
  },
]
