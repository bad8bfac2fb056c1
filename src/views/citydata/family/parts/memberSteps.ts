import type { Family } from '@/api/citydata/dxbasefamily'
import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { type KindKey, kindOf } from '@/api/citydata/personKinds'
import { dict, must } from '@/components/form/rowKinds'
import type { FormRow, FormStep } from '@/components/form/rows'
import { addressRows, asked, changed, personRows } from '@/components/person/personRows'
import { type Situation, situations } from '@/components/person/situations'
import kindRecords from './kindRecords.vue'
import { choose, memberKinds, type Memberships } from './populationKinds'
import tickTiles from './tickTiles.vue'

/** A person with the kinds of which they are one; a new member with the family, too. */
export interface Member {
  person: BasePerson
  kinds: Memberships
  family: Partial<Family>
  /** The address at which somebody new is already a member of a family. */
  home?: string
}

const free = { required: false }
const relation = [
  dict<BasePerson>('请选择家庭关系', 'familyRelations', 'zdyhzgx', must),
  dict<BasePerson>('请选择人员类型', 'familyType', 'zdrhqk', must),
]

/** Answers to be ticked, and those among them that lead to more. */
const answers = (person: BasePerson, shown: Situation[], question = '') => ({
  label: '',
  control: tickTiles,
  inputs: () => ({
    tiles: shown.map(({ flag, name }) => ({ id: flag, name: question + name })),
    holds: (flag: string) => Number(person[flag]) === 1,
    set: (flag: string, now: boolean) => (person[flag] = Number(now)),
  }),
})
const explained = situations.filter(({ detail }) => detail)
const plain = situations.filter(({ detail }) => !detail)

const kindTiles = (member: Member): FormRow<Member> => ({
  label: '',
  prop: 'kinds',
  control: tickTiles,
  rules: {
    type: 'customRule',
    errorMessage: '请选择人员类型',
    validate: (kinds) => Object.values(kinds as Memberships).some(({ check }) => check),
  },
  inputs: () => ({
    tiles: memberKinds.map((key) => ({ id: key, name: kindOf(key).name })),
    holds: (key: KindKey) => member.kinds[key].check,
    set: (key: KindKey, now: boolean) => (member.kinds = choose(member.kinds, key, now)),
  }),
})

/**
 * The wizard of a member; somebody who joins a family is also asked for the relation. `take` puts somebody found by the
 * ID number in the place of the member's person.
 */
export const memberSteps = (
  member: Member,
  isNew: boolean,
  take: (person: BasePerson) => unknown,
): FormStep<Member>[] => [
  {
    title: '个人信息',
    of: 'person',
    rows: [
      ...asked(
        changed(personRows, {
          idcard: { on: { getPerInfo: take } },
          sex: free,
          birthday: free,
          nation: free,
          nativePlaceCode: free,
          maritalStatus: free,
          renovateAppearance: free,
          degreeEducation: free,
        }),
      ),
      ...(isNew ? relation : []),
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
    rows: [
      { label: '姓名', text: () => member.person.fullName },
      { label: '身份证', text: () => member.person.idcard },
      {
        label: '',
        control: kindRecords,
        inputs: () => ({
          kinds: member.kinds,
          idcard: member.person.idcard,
          stored: !isNew && !!member.person.id,
        }),
      },
    ],
  },
]
