/** Whoever has an account goes by its name, and who is recorded elsewhere by theirs; of others it says all. */
export type Member = [relation: string, who: string, birthday?: string, sex?: '男' | '女', tel?: string]

/**
 * One sample household: where it lives, how, and who belongs to it. The lists are written by hand,
 * so the shape leaves out whatever a family has nothing to say about.
 */
interface Sample {
  /** The house, as the path of its address. */
  at: string
  /**
   * A two-digit code held as text, so that its leading zero survives; a number would turn 01 into
   * 1.
   */
  dwelling: string
  /**
   * One code or several, joined by commas without spaces: '03,06' carries two of them. Left out
   * where none applies.
   */
  special?: string
  remark?: string
  /** What others record of the family. */
  more?: object
  /** The head of the household first. */
  members: Member[]
}

/**
 * The address alone does not tell two entries apart: 2-301 of the same building occurs twice, once
 * with a family of three and once with a single lodger, so nothing may be keyed by it. Every entry
 * starts with a member of relation 01, and that order has to be kept when members are added.
 * Members are read by position: a child without a telephone just ends after the sex, whereas a
 * telephone can only be given together with birthday and sex.
 */
export const samples: Sample[] = [
  {
    at: '柳荫花园->2号楼->2-301',
    dwelling: '01',
    special: '05',
    more: {
      residenceBookletId: '153000218',
      houseType: '01',
      registeredAddress: '澜川市湖滨区柳荫街道',
      familyState: '01',
      registerState: '1',
      hiddenDanger: '01',
      residentType: '01',
      allInCome: 12800,
      buildingUse: '01',
    },
    members: [
      ['01', 'resident'],
      ['02', '程远', '1970-05-12', '男', '13900000601'],
      ['04', '程诺', '2001-09-30', '女', '13900000602'],
    ],
  },
  {
    at: '柳荫花园->2号楼->2-301',
    dwelling: '02',
    remark: '合租南侧次卧，租期一年',
    members: [['01', '池小满', '1998-02-14', '女', '13900000603']],
  },
  {
    at: '柳荫花园->2号楼->2-303',
    dwelling: '01',
    special: '03,06',
    remark: '独居，每周上门一次',
    members: [['01', '简素芬', '1944-11-02', '女', '13900000604']],
  },
  {
    at: '柳荫花园->1号楼->1-101',
    dwelling: '01',
    members: [
      ['01', 'neighbour'],
      ['03', '丁一鸣', '2012-08-19', '男'],
    ],
  },
  {
    at: '柳荫花园->1号楼->2-602',
    dwelling: '02',
    special: '01,02',
    members: [
      ['01', '鲍广林', '1962-04-27', '男', '13900000606'],
      ['02', '费玉兰', '1965-12-08', '女', '13900000607'],
    ],
  },
  {
    at: '柳荫花园->3号楼->3-402',
    dwelling: '05',
    special: '08',
    members: [
      ['01', '雷振华', '1979-07-01', '男', '13900000608'],
      ['02', '安然', '1982-10-15', '女', '13900000609'],
      ['03', '雷子轩', '2010-06-06', '男'],
    ],
  },
  {
    at: '柳荫花园->临街1号院',
    dwelling: '03',
    members: [
      ['01', '米长顺', '1968-03-21', '男', '13900000611'],
      ['02', '乐春梅', '1970-01-09', '女', '13900000612'],
    ],
  },
  {
    at: '柳树巷平房区->柳树巷3号',
    dwelling: '03',
    special: '02,07',
    members: [
      ['01', '焦大海', '1976-09-17', '男', '13900000613'],
      ['06', '吴桂香', '1949-05-05', '女'],
    ],
  },
  {
    at: '荷塘新村->1号楼->1-301',
    dwelling: '01',
    special: '04',
    members: [
      ['01', '尚文博', '1958-12-12', '男', '13900000615'],
      ['02', '苗秀英', '1960-02-28', '女', '13900000616'],
    ],
  },
  {
    at: '荷塘新村->2号楼->1-301',
    dwelling: '02',
    members: [
      ['01', '莫志强'],
      ['06', '周凤兰', '1957-03-30', '女'],
    ],
  },
  {
    at: '春晖家园->A座->1-502',
    dwelling: '01',
    members: [['01', '巴特尔', '1985-06-24', '男', '13900000617']],
  },
  {
    at: '望湖苑->1号楼->1-201',
    dwelling: '02',
    members: [
      ['01', 'KIM'],
      ['02', '文秀妍', '1982-12-25', '女', '13900000620'],
    ],
  },
  {
    at: '石桥村民居->一组8号',
    dwelling: '03',
    special: '05,08',
    members: [
      ['01', '石满仓', '1955-08-01', '男', '13900000618'],
      ['07', '石小宝'],
    ],
  },
]
