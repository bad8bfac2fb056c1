/*
 * Makes the sample residents and staff, with personal data that agrees with itself: sex follows
 * from the name, the birthday from the year and user id, and the ID number from all of these.
 * `idNumber` writes such a number and `readIdNumber` gets birthday and sex back out of it.
 * Accounts and people without one are both built on import, and `userOf` and `numbersOf` let other
 * sample data refer to them by name.
 */
import { idCardCheckCharacter } from '../../src/utils/idCard'
import type { Account, Role } from '../core/accounts'
import { deptOf } from './departments'

/** Roles that several features know; a feature brings its own with `server.role`. */
export const roles: [role: Role, permissions: string[]][] = [
  [{ roleId: 1, roleCode: 'ROLE_ADMIN', roleName: '系统管理员' }, ['DXROLE_WORK', 'desensitization']],
  [{ roleId: 2, roleCode: 'ROLE_WORK', roleName: '工作人员' }, []],
  [{ roleId: 3, roleCode: 'ROLE_PEOPLE', roleName: '居民' }, []],
  [{ roleId: 4, roleCode: 'ROLE_REALNAME', roleName: '实名居民' }, []],
  [{ roleId: 5, roleCode: 'ROLE_GRID', roleName: '网格员' }, []],
  [{ roleId: 403, roleCode: 'ROLE_REGISTRAR', roleName: '人员登记员' }, []],
  [{ roleId: 8, roleCode: 'ROLE_JDRH_SQMJ', roleName: '社区民警' }, ['desensitization']],
]

/**
 * `dept` must be the exact name of a department, since `deptOf` throws on any other and the import
 * would fail. `roles` holds codes parted by single spaces, without their `ROLE_` prefix.
 */
type Person = [
  userId: number,
  username: string,
  name: string,
  phone: string,
  born: number,
  dept: string,
  job: string,
  roles: string,
]

/** Those one signs in as, then colleagues who fill lists and pickers. All have the sample password. */
const known: Person[] = [
  [1, 'admin', '方正平', '13800000001', 1977, '澜川市', '平台管理员', 'ADMIN REALNAME'],
  [2, 'resident', '林晓雯', '13800000002', 1972, '杨柳社区', '', 'PEOPLE REALNAME'],
  [3, 'newcomer', '赵明远', '13800000003', 1979, '晨光社区', '', 'PEOPLE'],
  [4, 'neighbour', '孙玉珍', '13800000004', 1986, '杨柳社区', '', 'PEOPLE REALNAME'],
  [5, 'worker', '陈建国', '13800000005', 1993, '杨柳社区', '网格员', 'WORK GRID REGISTRAR REALNAME'],
  [6, 'official', '王立群', '13800000006', 1974, '湖滨区', '社会治理科科长', 'WORK EVENT REALNAME'],
  [7, 'lawyer', '何静', '13800000007', 1979, '法律援助中心', '律师', 'WORK LAWYER REALNAME'],
  [8, 'mediator', '吴国栋', '13800000008', 1972, '柳荫街道', '人民调解员', 'WORK MEDIATOR REALNAME'],
  [9, 'police', '高峰', '13800000009', 1979, '柳荫派出所', '社区民警', 'WORK JDRH_SQMJ REALNAME'],
  [10, 'director', '刘淑芬', '13800000010', 1986, '杨柳社区', '社区主任', 'WORK REALNAME'],
  [11, 'refused', '周大勇', '13800000011', 1993, '荷塘社区', '', 'PEOPLE'],
  [21, 'staff21', '曹丽娜', '13800000021', 1979, '荷塘社区', '网格员', 'WORK GRID'],
  [22, 'staff22', '邓志强', '13800000022', 1986, '荷塘社区', '社区书记', 'WORK'],
  [23, 'staff23', '冯雪梅', '13800000023', 1993, '春晖社区', '网格员', 'WORK GRID'],
  [24, 'staff24', '郭海涛', '13800000024', 1984, '晨光社区', '网格员', 'WORK GRID'],
  [25, 'staff25', '韩冰', '13800000025', 1973, '柳荫街道', '街道主任', 'WORK'],
  [26, 'staff26', '贾文博', '13800000026', 1972, '柳荫街道', '综治专干', 'WORK'],
  [27, 'staff27', '康佳怡', '13800000027', 1979, '望湖街道', '街道主任', 'WORK'],
  [28, 'staff28', '李春生', '13800000028', 1986, '望湖社区', '网格员', 'WORK GRID'],
  [29, 'staff29', '马小军', '13800000029', 1993, '书院街道', '综治专干', 'WORK'],
  [30, 'staff30', '倪红霞', '13800000030', 1982, '书院社区', '网格员', 'WORK GRID'],
  [31, 'staff31', '欧阳慧', '13800000031', 1980, '东岭区', '区长助理', 'WORK'],
  [32, 'staff32', '潘宏伟', '13800000032', 1972, '梅岭街道', '街道主任', 'WORK'],
  [33, 'staff33', '秦岚', '13800000033', 1979, '梅岭社区', '网格员', 'WORK GRID'],
  [34, 'staff34', '任志远', '13800000034', 1986, '青禾县', '政法委干事', 'WORK'],
  [35, 'staff35', '宋长河', '13800000035', 1976, '石桥镇', '镇长', 'WORK'],
  [36, 'staff36', '唐秀英', '13800000036', 1975, '石桥村', '网格员', 'WORK GRID'],
  [37, 'staff37', '魏东', '13800000037', 1985, '青禾镇', '综治专干', 'WORK'],
  [38, 'staff38', '徐佳慧', '13800000038', 1972, '公证处', '公证员', 'WORK'],
  [39, 'staff39', '杨立新', '13800000039', 1979, '市政设施科', '科长', 'WORK'],
  [40, 'staff40', '张晨曦', '13800000040', 1986, '湖滨区', '信访专员', 'WORK'],
  [41, 'staff41', '郑国庆', '13800000041', 1993, '望湖派出所', '社区民警', 'WORK JDRH_SQMJ'],
  [42, 'lawyer2', '沈亦安', '13800000042', 1983, '澜川市司法局', '律师', 'WORK LAWYER REALNAME'],
  [43, 'lawyer3', '罗文涛', '13800000043', 1976, '澜川市司法局', '律师', 'WORK LAWYER REALNAME'],
  [44, 'lawyer4', '苏文静', '13800000044', 1972, '澜川市司法局', '律师', 'WORK LAWYER REALNAME'],
  [45, 'lawyer5', '顾长青', '13800000045', 1979, '澜川市司法局', '律师', 'WORK LAWYER REALNAME'],
  [46, 'staff46', '汪志刚', '13800000046', 1985, '梅岭派出所', '社区民警', 'WORK JDRH_SQMJ'],
  [47, 'staff47', '丁永强', '13800000047', 1981, '青禾派出所', '社区民警', 'WORK JDRH_SQMJ'],
]

/** What 15 or 18 characters say of their holder. */
export function readIdNumber(idcard: string) {
  // The old form has a two-digit year and no check character. With 19 put in after the six digits
  // of the district it has 17 characters, so birthday and sex stand at the same places in both
  // forms.
  const digits = idcard.length === 15 ? `${idcard.slice(0, 6)}19${idcard.slice(6)}` : idcard
  const [, year, month, day] = /^.{6}(\d{4})(\d{2})(\d{2})/.exec(digits) ?? []
  // The 17th character is odd for men and even for women.
  return { birthday: `${year}-${month}-${day}`, sex: Number(digits[16]) % 2 ? '男' : '女' }
}

/** An ID number with a right check digit, in a district that exists only here. */
export function idNumber(birthday: string, order: number, sex: '男' | '女'): string {
  // Doubling the order leaves the last digit free to tell the sex: order 2 gives `004` for a woman
  // and `005` for a man. Orders must stay below 500 to fit the three digits, and two people with
  // the same birthday and sex need different ones.
  const sequence = String(order * 2 + (sex === '男' ? 1 : 0)).padStart(3, '0')
  // Six digits of district, eight of birthday and three of sequence make the 17 from which the
  // check character is computed. `153002` is also the code that the first district of the sample
  // city gets among the divisions.
  const digits = `153002${birthday.replaceAll('-', '')}${sequence}`
  return digits + idCardCheckCharacter(digits)
}

/**
 * Only the last character of a name is looked up here. A woman added to the list whose name ends
 * in another character would count as a man, in her ID number too.
 */
const women = new Set('雯珍静芬娜梅佳怡红霞慧岚秀英')

/**
 * Role codes get their prefix here: `PEOPLE REALNAME` becomes `ROLE_PEOPLE` and `ROLE_REALNAME`.
 * Some, such as `ROLE_EVENT`, are not among the roles above.
 */
export const people: (Partial<Account> & { username: string; userId: number })[] = known.map(
  ([userId, username, nickname, phone, born, dept, jobtitle, roleNames]) => {
    const sex = women.has(nickname.at(-1) ?? '') ? '女' : '男'
    // The day is at most 27, so it exists in every month. User 2, born 1972, gets `1972-03-03` and
    // an ID number that starts with `15300219720303004`.
    const birthday = `${born}-${String((userId % 12) + 1).padStart(2, '0')}-${String((userId % 27) + 1).padStart(2, '0')}`
    return {
      userId,
      username,
      nickname,
      phone,
      deptId: deptOf(dept),
      jobtitle,
      sex,
      idcard: idNumber(birthday, userId, sex),
      roles: roleNames.split(' ').map((name) => `ROLE_${name}`),
    }
  },
)

/** Those who live here without an account. */
export const others = (
  [
    ['沈桂兰', '1946-03-08', '女', '杨柳社区', '13900000101'],
    ['梁文山', '1951-11-20', '男', '杨柳社区', '13900000102'],
    ['许可欣', '2012-06-01', '女', '荷塘社区', ''],
    ['薛家乐', '1988-09-15', '男', '晨光社区', '13900000104'],
    ['阿古拉', '1979-02-02', '男', '春晖社区', '13900000105'],
  ] as const
).map(([name, birthday, sex, community, tel], index) => {
  // Counting from 400 gives sequences from 800 up, clear of those of the accounts, whose highest
  // user id is 47.
  return { name, community, numbers: { idcard: idNumber(birthday, 400 + index, sex), tel } }
})

/** Whoever stands in several registers has the same ID number and phone in each. */
export const numbersOf = (name: string) => others.find((person) => person.name === name)?.numbers

/** The user id of a sample account, for sample data: `userOf('resident')`. */
export function userOf(username: string): number {
  const found = people.find((account) => account.username === username)
  // Throws so that a mistyped name stops the sample data at once instead of leaving an undefined
  // id in it.
  if (!found) throw new Error(`no account ${username}`)
  return found.userId
}
