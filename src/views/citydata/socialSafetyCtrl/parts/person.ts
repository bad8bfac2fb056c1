/*
 * Describes a person as rows, in full and in the brief form that a report shows. Rows found in
 * both lists are mostly shared constants, so their labels and fields agree. It also loads one
 * person, and works out which work a given user owes them, which takes a further request if that
 * user is listed with a level.
 */
import { type KeyPerson, keyPersonApi, type Responsible } from '@/api/citydata/dxwwkeypersonnel'
import { workReportApi } from '@/api/citydata/dxwwworklog'
import { choice, codes, date, department, dict, longText, options, photos, text } from '@/components/form/rowKinds'
import { unlessEmpty } from '@/components/form/rows'
import { readJson } from '@/utils/readJson'
import { dataOf, found } from '@/utils/request'

type Person = KeyPerson

/** An empty value is a key person, too; a missing one is not. */
export const kindOf = (kind: unknown) => (kind == 0 ? '重点人员' : '信访人员')

/**
 * The codes do not rise with the risk: 1 is the highest and 3 the lowest above none, so they must
 * not be compared as numbers.
 */
const risks = options({ 0: '无托管风险', 1: '高托管风险', 2: '中托管风险', 3: '低托管风险' })

const name = text<Person>('姓名', 'fullName')
const sex = dict<Person>('性别', 'sex', 'gender')
const birthday = date<Person>('出生日期', 'birthday')
const nation = codes<Person>('民族', 'nation', 'dmminzu')
const risk = choice<Person>('脱管级别', 'tgLevel', risks)
const unit = department<Person>('责任单位', 'deptId')
const home = text<Person>('现居住地', 'nowAddress')

export const rows = [
  unlessEmpty(photos<Person>('图片', 'photo')),
  name,
  sex,
  text<Person>('身份证号', 'idcard'),
  birthday,
  nation,
  text<Person>('联系方式', 'tel', { dial: true }),
  codes<Person>('婚姻状况', 'maritalStatus', 'dmhunyinzhuangtai'),
  codes<Person>('学历', 'degreeEducation', 'dmxueli'),
  choice<Person>('人员类型', 'peopleType', options({ 0: '重点人员', 1: '信访人员' })),
  risk,
  unit,
  home,
  longText<Person>('描述', 'remarks'),
]

/** What a report shows of the person it is about. */
export const inBrief = [
  name,
  text<Person>('证件号码', 'idcard'),
  text<Person>('联系方式', 'tel', { dial: true }),
  sex,
  birthday,
  nation,
  unit,
  home,
  risk,
]

export const find = async (id: string | number) => dataOf(found(await keyPersonApi.getObj(id)))

/** What somebody owes to a person, by the level at which they are responsible. */
export async function owes({ baoIds }: { baoIds?: string }, userId: unknown) {
  // The loose `==` matches an id of 12 with '12'. If a user is listed twice, the first entry
  // counts.
  const own = readJson<Responsible[]>(baoIds)?.find(({ id }) => id == userId)
  // Without an entry, or with an empty level, nothing is asked of the server, and the answer is
  // gzId 0 with an empty gzName.
  const level = own?.level ? dataOf(await workReportApi.getDengJiById(own.level)) : undefined
  return { gzId: level?.workDetailId ?? 0, gzName: level?.workDetail ?? '', gzRemarks: '' }
}
