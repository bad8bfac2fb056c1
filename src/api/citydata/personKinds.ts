import type { PagePath } from '@/config/pageTable'

/** A page beside which others list, add and show persons: "…Index", "…Add", "…See". */
type Base<Path> = Path extends `${infer Name}Add`
  ? [Name, `${Name}See`, `${Name}Index`] extends [PagePath, PagePath, PagePath]
    ? Name
    : never
  : never

/** Persons of whom the city keeps a register. */
export interface PersonRegister {
  name: string
  /** What somebody's record is called, where that is another name. */
  record?: string
  /** Where that record is completed. */
  page: Base<PagePath>
  /** The server's resource. */
  resource: string
  /** What a record goes by when it is sent with its person. Without one, all that is kept lies in the person's own. */
  payload?: string
  /** How the server lists them where they have no records. */
  list?: string
  /** The flag of the person that tells of them, too. */
  flag?: string
  /** The letter that stands for them beside a family, and its colour. */
  badge?: [letter: string, colour: string]
  /** What families call them, where that is another key. */
  mark?: string
  /** The key under which somebody is sent as one of them from the actual population. */
  group?: string
  /** Whether they are looked after as key persons. */
  isKey?: boolean
}
type SpecialGroup = PersonRegister & Required<Pick<PersonRegister, 'payload' | 'badge' | 'group' | 'isKey'>>

const registers = 'views/citydata/shiyourenkou'
const groups = 'views/citydata/teshurenqun'

const population = {
  hjrk: {
    name: '户籍人口',
    page: `${registers}/hjrk/hjrk`,
    resource: 'dxbasepeoplerelation',
    list: 'pageHjrkList',
    flag: 'localOrNot',
  },
  czrk: {
    name: '常住人口',
    page: `${registers}/czrk/czrk`,
    resource: 'dxBaseCzrkController',
    list: 'pageCzrkList',
    flag: 'isCz',
  },
  ldrk: {
    name: '流动人口',
    page: `${registers}/ldrk/ldry`,
    resource: 'dxhvliudongrenkou',
    payload: 'ldInfo',
    flag: 'isLd',
  },
  lsry: {
    name: '留守人员',
    page: `${registers}/lsry/lsry`,
    resource: 'dxhvliushourenyuan',
    payload: 'lsInfo',
    flag: 'isLs',
  },
  jwry: {
    name: '境外人员',
    page: `${registers}/jwry/jwry`,
    resource: 'dxhvjingwairenyuan',
    payload: 'jwInfo',
    badge: ['外', 'rgb(255, 133, 135)'],
  },
} satisfies Record<string, PersonRegister>

/** Those whom the city looks after or keeps an eye on. */
const specialGroups = {
  xmsf: {
    name: '刑满释放人员',
    page: `${groups}/xmsfry/xmsfry`,
    resource: 'dxhvxingmanshifangrenyuan',
    payload: 'xmsfInfo',
    badge: ['释', 'rgb(252, 114, 163)'],
    group: 'xingmansifang',
    isKey: true,
  },
  azbry: {
    name: '艾滋病人员',
    record: '艾滋病危险人员',
    page: `${groups}/aizibry/aizibry`,
    resource: 'dxhvaizibingrenyuan',
    payload: 'azbInfo',
    badge: ['艾', 'rgb(97, 176, 255)'],
    group: 'aizibing',
    isKey: false,
  },
  sqjz: {
    name: '社区矫正人员',
    page: `${groups}/sqjzry/sqjzry`,
    resource: 'dxhvjiaozhengrenyuan',
    payload: 'sqjzInfo',
    badge: ['矫', 'rgb(251, 185, 37)'],
    group: 'jiaozhenrenyuan',
    isKey: true,
  },
  jzbhz: {
    name: '精神障碍患者',
    record: '精神病障碍患者',
    page: `${groups}/jsbhzry/jsbhzry`,
    resource: 'dxhvyanzhongjingshenbing',
    // As that of the key youth.
    payload: 'zdqsnInfo',
    badge: ['精', 'rgb(153, 199, 99)'],
    mark: 'jsza',
    group: 'jingshenbing',
    isKey: true,
  },
  xdry: {
    name: '吸毒人员',
    page: `${groups}/xdry/xdry`,
    resource: 'dxhvxidurenyuan',
    payload: 'xdryInfo',
    badge: ['吸', 'rgb(95, 209, 219)'],
    group: 'xidurenyuan',
    isKey: true,
  },
  zdqsn: {
    name: '重点青少年',
    page: `${groups}/zdqsnry/zdqsnry`,
    resource: 'dxhvqingshaonian',
    payload: 'zdqsnInfo',
    badge: ['青', 'rgb(175, 137, 224)'],
    group: 'qingshaonian',
    isKey: false,
  },
} satisfies Record<string, SpecialGroup>

/** All kinds of persons, by the key under which they are sent. Every list of kinds is made from this one. */
export const personKinds = { ...population, ...specialGroups }
export type KindKey = keyof typeof personKinds
export type GroupKey = keyof typeof specialGroups
export const kindKeys = Object.keys(personKinds) as KindKey[]
export const groupKeys = Object.keys(specialGroups) as GroupKey[]
export const kindOf = (key: KindKey): PersonRegister => personKinds[key]
/** What families call a kind. */
export const markOf = (key: KindKey) => kindOf(key).mark ?? key
/** The flag of the person that alone tells of a kind without records. */
export const flagOf = (key: KindKey) => (kindOf(key).payload ? undefined : kindOf(key).flag)
