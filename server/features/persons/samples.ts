/*
 * Turns a hand-written table of sample people into records of persons and labels. The outer key of
 * the table is a kind, the inner key a line of four words about the person, and the value holds
 * the fields of the label. The last expression walks both levels, derives an ID number and a phone
 * from the position in the table, and puts the same number into both records. Positions matter,
 * therefore: a kind put in before others shifts the derived numbers of those after it.
 */
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import type { KindKey } from '../../../src/api/citydata/personKinds'
import { deptOf } from '../../city/departments'
import { idNumber } from '../../city/people'
import { personOf } from './people'

/**
 * Spread into the labels that have this one helper. Where a label has two helpers, as 莫志强 does, it
 * writes names and phones itself, joined by commas in the same order.
 */
const worker = { helperName: '曹丽娜', helperTel: '13800000021' }
/**
 * Fills the crime fields for a person without such a history. It is spread first in a label, so
 * that a field written later would win; 邵东升, who has a history, leaves it out and states both
 * fields.
 */
const no = { isCrimeHistory: '0', crimeInfo: '' }

/** Who is recorded as what: name, birthday, sex and community of each. */
const known: { [key in KindKey]?: Record<string, PeopleLabelRecord> } = {
  xdry: {
    '莫志强 1986-04-11 男 荷塘社区': {
      ...no,
      firstDate: '2019-05-20',
      drupType: '2',
      controlWay: '1',
      helperName: '曹丽娜,邓志强',
      helperTel: '13800000021,13800000022',
      controllerName: '高峰',
      controllerTel: '13800000009',
      helpInfo: '每月谈话一次，已介绍到印务公司上班',
      drupReason: '2',
      drupResult: '1',
    },
    '邵东升 1991-10-02 男 渔港社区': {
      ...worker,
      firstDate: '2021-11-08',
      drupType: '1',
      controlWay: '2',
      helpInfo: '',
      isCrimeHistory: '1',
      crimeInfo: '曾因盗窃被处罚',
      drupReason: '1',
      drupResult: '2',
    },
    '汪美华 1994-01-25 女 站前社区': { ...no, firstDate: '2023-03-15', drupType: '2', controlWay: '1' },
  },
  azbry: {
    '段永康 1983-07-30 男 新华社区': {
      ...no,
      ...worker,
      infectType: '2',
      caseType: '',
      keyType: '1',
      helpInfo: '陪同定期复查',
      treatmentHospital: '澜川市第一医院',
      treatmentInfo: '按时服药，情况稳定',
    },
    '樊立军 1978-12-12 男 云台社区': { ...no, infectType: '1', keyType: '2' },
  },
  zdqsn: {
    '苗小龙 2010-08-19 男 荷塘社区': {
      ...no,
      ...worker,
      personType: '2',
      familyCode: '2',
      guardianIdcard: idNumber('1955-02-14', 460, '女'),
      guardianName: '苗秀兰',
      guardianTel: '13900000461',
      guardianAddress: '荷塘社区6号楼3单元',
      guardianRelationship: '08',
      helpWay: '2',
    },
    '毕晓彤 2011-05-07 女 梅岭社区': {
      personType: '2',
      familyCode: '1',
      guardianIdcard: idNumber('1980-09-09', 461, '男'),
      guardianName: '毕建华',
      guardianTel: '13900000462',
      guardianAddress: '梅岭社区2号楼1单元',
      guardianRelationship: '05',
      helpWay: '1',
    },
  },
  jzbhz: {
    '关德海 1969-03-27 男 书院社区': {
      familyEconomy: '2',
      isBasicLivingAllowance: '1',
      guardianIdcard: idNumber('1971-06-18', 462, '女'),
      guardianName: '关玉梅',
      guardianTel: '13900000463',
      firstDate: '2008-04-01',
      symptomType: '1',
      isMakeTrouble: '1',
      makeTroubleTimes: 2,
      lastDate: '2022-09-13',
      dangerLevel: '3',
      treatmentInfo: '2',
      treatmentHospital: '澜川市安定医院',
      inHospitalReason: '1',
      getWellPlace: '书院街道康复站',
      manager: '1',
      helpInfo: '2',
    },
    '尚秋萍 1985-11-11 女 清泉社区': {
      familyEconomy: '1',
      isBasicLivingAllowance: '0',
      guardianName: '尚国富',
      guardianTel: '13900000464',
      symptomType: '4',
      isMakeTrouble: '0',
      makeTroubleTimes: 0,
      dangerLevel: '1',
      treatmentInfo: '1',
    },
  },
  xmsf: {
    '牛铁军 1975-06-06 男 铁路社区': {
      isRecidivism: '0',
      crimeCharge: '1',
      originalSentence: '有期徒刑三年',
      prisonersPlace: '澜川监狱',
      releaseDate: '2025-08-16',
      dangerType: '1',
      joinDate: '2025-08-16',
      joinInfo: '1',
      placementDate: '2025-09-01',
      placementInfo: '1',
      isCrimeAgain: '0',
      helpTeachInfo: '已在顺捷物流就业',
    },
    '曲文斌 1988-02-20 男 长乐社区': {
      isRecidivism: '1',
      crimeCharge: '3',
      originalSentence: '有期徒刑一年六个月',
      prisonersPlace: '澜川监狱',
      releaseDate: '2026-03-02',
      dangerType: '2',
      joinDate: '2026-03-02',
      joinInfo: '1',
      placementDate: '2026-03-20',
      placementInfo: '2',
      isCrimeAgain: '0',
      emplacementReason: '正在参加技能培训',
    },
  },
  sqjz: {
    '柯俊杰 1990-12-01 男 碧波社区': {
      correctionPersonCode: '1530020026001',
      prisonersPlace: '澜川市看守所',
      correctionType: '2',
      caseType: '2',
      crimeCharge: '危险驾驶',
      originalSentence: '拘役四个月，缓刑六个月',
      sentenceStarrtDate: '2026-08-01',
      sentenceEndDate: '2026-12-01',
      correctionStartDate: '2026-08-10',
      correctionEndDate: '2027-02-10',
      receiveType: '1',
      fourHistory: '1',
      threeInvolve: '1',
      isRecidivism: '0',
      isCorrectionGroup: '1',
      groupMember: '1',
      isRidControl: '0',
      isLackMe: '0',
      isCrimeAgain: '0',
    },
  },
  ldrk: {
    '罗天宇 1993-03-17 男 晨光社区': {
      houseOwner: '孙玉珍',
      houserOwnerIdcard: idNumber('1986-05-05', 4, '女'),
      houseNameTel: '13800000004',
      flowReason: '1',
      isKeyPerson: '0',
      lodgmentType: '1',
      registerDate: '2025-06-10',
      certificatesType: '1',
      expireDate: '2027-06-09',
      certificatesNo: 'JZ1530020251',
    },
    '池雨薇 1999-09-21 女 文昌社区': {
      houseOwner: '梁文山',
      houserOwnerIdcard: idNumber('1951-11-20', 401, '男'),
      houseNameTel: '13900000102',
      flowReason: '2',
      isKeyPerson: '0',
      lodgmentType: '2',
      registerDate: '2026-09-01',
    },
  },
  lsry: {
    '石小宝 2016-10-10 男 石桥村': {
      healthState: '1',
      behindType: '1',
      personalYearIncome: 0,
      familyMainName: '石大山',
      familyMainIdcard: idNumber('1987-04-04', 464, '男'),
      familyMainTel: '13900000465',
      familyMainHealth: '1',
      familyMainWorkAddress: '邻市建筑工地',
      relationshipMain: '05',
      familyPeopleFlag: '1',
      familyYearIncome: 7.5,
      helpInfo: '放学后到村里的托管点',
    },
    '申老根 1948-01-09 男 杏花村': {
      healthState: '3',
      behindType: '3',
      personalYearIncome: 0.6,
      familyMainName: '申志高',
      familyMainIdcard: idNumber('1973-08-23', 465, '男'),
      familyMainTel: '13900000466',
      relationshipMain: '03',
      familyPeopleFlag: '1',
      familyYearIncome: 5,
      demandInfo: '希望有人定期送药',
    },
  },
  // Known by the number of a document.
  jwry: {
    'SMITH 1985-02-03 女 书院社区': {
      idcard: 'E5512/087',
      nameChinese: '史安娜',
      cardType: '2',
      expiryDate: '2029-04-30',
      arrivalDate: '2025-08-20',
      planLeaveDate: '2027-07-15',
      flowReason: '2',
      nationality: 'GBR',
      comeObjective: '2',
      isKeyPerson: '0',
    },
    'KIM 1979-11-16 男 望湖社区': {
      idcard: 'M70412265',
      nameChinese: '金大成',
      cardType: '2',
      expiryDate: '2028-01-31',
      arrivalDate: '2026-03-02',
      planLeaveDate: '2027-12-20',
      flowReason: '1',
      nationality: 'KOR',
      comeObjective: '1',
      isKeyPerson: '0',
    },
  },
}

/** Who only lives here is registered in another city. */
const elsewhere = {
  nativePlaceCode: '150102000000',
  domicileCode: '150102000000',
  domicile: '呼和浩特市新城区和平路18号',
}
/**
 * Fields that go onto the person, not the label. They are spread over what personOf returned, so
 * the ldrk values, with the registration address from `elsewhere`, take precedence. A kind that is
 * absent here gives undefined, and spreading that adds nothing.
 */
const flags: { [key in KindKey]?: object } = {
  ldrk: { ...elsewhere, isLd: '1', isCz: '0', localOrNot: '0' },
  lsry: { isLs: '1' },
}

/** The persons of each kind and what is recorded of them, in the order in which lists show them. */
export const samples = Object.entries(known).flatMap(([key, persons], kind) =>
  Object.entries(persons).map(([text, label], index) => {
    // The four words are divided by single spaces, so a name or community must not contain one.
    // 莫志强 1986-04-11 男 荷塘社区 yields name, birthday, sex and community in that order; a doubled
    // space would move the later parts by one, and a fifth word would be dropped.
    const [name = '', birthday = '', sex, community = ''] = text.split(' ')
    // Each kind has room for three persons before its orders run into those of the next. The three
    // xdry persons get 470 to 472, azbry starts at 473, and the last person, with kind 8 and index
    // 1, gets 495. A fourth person under xdry would also get 473, and so the same phone as 段永康.
    // Starting at 470 keeps clear of 460 to 465, which guardians and family heads in the table
    // use.
    const order = 470 + kind * 3 + index
    const number = idNumber(birthday, order, sex as '男' | '女')
    const person = personOf(name, number, deptOf(community), `13900000${order}`)
    // A label with its own idcard, such as E5512/087, overrides the number derived from the
    // birthday. The result is written into the person after the spreads, so that nothing replaces
    // it, and into the label as `idCard`. The presence of `label.idcard` also decides whether the
    // person gets the fields in `names`.
    const idCard = String(label.idcard ?? number)
    const names = { otherName: { 女: 'ANNA', 男: 'DAESUNG' }[sex!], householderIdcard: '', isCz: '0', localOrNot: '0' }
    return {
      key,
      person: { ...person, ...flags[key as KindKey], ...(label.idcard ? names : {}), idcard: idCard },
      label: { ...label, idCard, dataStatus: '已完善', isDel: '0' },
    }
  }),
)
