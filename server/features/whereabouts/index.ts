/*
 * Keeps a register of where people are staying, filled at the start from short tuples that
 * `person` expands into rows. New rows pass through `adding`, which may refuse them or complete
 * them. The lookup by ID number reads the same rows and applies the table's own rule of who sees
 * what, as it does not go through the table's query.
 */
import type { PersonCheck } from '../../../src/api/citydata/dxbasepeoplecheck'
import { department, deptOf, isWithin } from '../../city/departments'
import { idNumber, numbersOf } from '../../city/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'

type Sample = [name: string, birthday: string, sex: '男' | '女', community: string, status: string, info?: string]
const samples: Sample[] = [
  ['沈桂兰', '1946-03-08', '女', '杨柳社区', '居家', '独居，每周上门两次'],
  ['梁文山', '1951-11-20', '男', '杨柳社区', '医院', '市第一医院心内科'],
  ['薛家乐', '1988-09-15', '男', '晨光社区', '外地', '在邻市务工，月底返回'],
  ['阿古拉', '1979-02-02', '男', '春晖社区', '亲朋家'],
  ['龚秀莲', '1963-07-19', '女', '荷塘社区', '安置点', '望湖小学安置点3号教室'],
  ['伍志刚', '1970-12-05', '男', '荷塘社区', '安置点'],
  ['柳青青', '1995-04-23', '女', '望湖社区', '居家'],
  ['裴大勇', '1982-10-11', '男', '渔港社区', '外地', '随船作业'],
  ['祝小满', '2001-05-21', '女', '书院社区', '外地', '在外地读大学'],
  ['纪有福', '1958-01-30', '男', '梅岭社区', '居家'],
  ['舒云', '1990-08-08', '女', '站前社区', '其他', '电话暂未接通'],
  ['项前进', '1975-06-17', '男', '石桥村', '亲朋家', '暂住女儿家'],
]

/**
 * `index` sets the rows apart: the first gets a phone number ending in 01, building 2 and unit 1,
 * the fifth 05, building 6 and unit 1 again, as units repeat after four. What `numbersOf` returns
 * is spread after `idcard` and `tel` and would replace them.
 */
const person = ([fullName, birthday, sex, community, status, info = '']: Sample, index: number) => ({
  fullName,
  idcard: idNumber(birthday, 440 + index, sex),
  tel: `139000005${String(index + 1).padStart(2, '0')}`,
  ...numbersOf(fullName),
  address: `${community}${index + 2}号楼${(index % 4) + 1}单元`,
  deptId: deptOf(community),
  deptName: community,
  status,
  info,
  remark: '',
})

export default (server: Server) => {
  server.menu('信息登记', [['人员去向', 'location', 'green', 'views/citydata/sljj/index', 'signedIn']], { city: true })
  const persons = server.table<PersonCheck>('citydata/dxbasepeoplecheck', {
    see: 'city',
    add: 'city',
    change: 'city',
    filters: { deptId: (row, id) => isWithin(row.deptId, id) },
    finds: { keyWord: ['fullName', 'idcard', 'tel'] },
    rows: samples.map(person),
    // The role is checked before the duplicate, so those without the right learn nothing about who
    // is registered. The duplicate is looked for in all rows, also those the user cannot see. A
    // department name that came with the row is kept.
    adding(row, { user }) {
      if (!server.accounts.rolesOf(user).some(({ roleId }) => roleId === 403)) throw refuse('您没有权限添加人员')
      if (persons.rows.some(({ idcard }) => idcard === row.idcard)) throw refuse('系统已存在该人员,无法录入')
      row.deptName ||= department(row.deptId)?.name ?? ''
    },
  })
  server.get('citydata/dxbasepeoplecheck/getByIdCard/:idcard', ({ params, user }) =>
    persons.rows.filter((row) => row.idcard === params.idcard && persons.sees(row, user)),
  )
}
