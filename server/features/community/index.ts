/*
 * Sets up the pages on which residents read about their community and find the people responsible
 * for it. Two data apps hold the content, one the introductions and one the list of "三长", and both
 * are filled here with first records. The menu entry for that list depends on its records, while
 * the last route answers from the accounts instead.
 */
import type { GridUser } from '../../../src/api/citydata/dxbasegriduser'
import { departments } from '../../city/departments'
import { people } from '../../city/people'
import type { Server } from '../../core/server'
import { addRecords, choices, dataApp, field, isAbout, must, records } from '../dataapps/setup'

/** What residents learn of their community: how it presents itself, and who looks after them. */
export default (server: Server) => {
  const page = 'views/civora/myCommunity/index?categoryId=14'
  server.menu('社区生活', [
    ['我的社区', 'home', 'blue', page, 'signedIn'],
    ['居民信息', 'family', 'green', 'views/civora/myFamily/index', 'verified'],
  ])
  // The records are looked up inside `when`, not during setup, because the app that holds them is
  // only set up further down.
  server.menu('社区生活', [['三长信息', 'people', 'purple', 'views/civora/sanZhang/index', 'signedIn']], {
    when: (user) =>
      records(server)
        .having('appCode', 'cvra_sszdw')
        .some((row) => isAbout(server, row, user)),
  })
  server.homeTiles('便民服务', [['我的社区', 'Community', 'home', 'Blue', page, 'signedIn']])

  dataApp(server, {
    code: 'cvra_sqsg',
    name: '社区概况',
    isDept: true,
    columns: [field('sqsg_js', '社区介绍', must, { type: 'textarea' })],
    list: ['sqsg_js'],
    open: ['sqsg_js', 'sqsg_tp'],
  })
  // Level 5 alone is not enough: a department hidden from the tree gets no introduction.
  const communities = departments.filter(({ deptLevel, deptShowTree }) => deptLevel === 5 && deptShowTree)
  // The numbers grow with the position, so that no two communities read alike: the third has 1800
  // + 2 × 130 = 2060 households and 34 buildings.
  addRecords(
    server,
    'cvra_sqsg',
    communities.map(({ name, deptAddress }, index) => [
      name,
      {
        sqsg_js: `<p>${name}位于${deptAddress}，有居民${1800 + index * 130}户、居民楼${32 + index}栋。</p><p>社区设有党群服务中心、文化活动室、老年食堂和儿童阅览室，每天上午八点半至下午五点半开放。居民可以在这里办理各项事务，也欢迎参加每周末的邻里活动。</p>`,
        sqsg_tp: [],
      },
    ]),
  )

  dataApp(server, {
    code: 'cvra_sszdw',
    name: '“三长”队伍',
    isDept: true,
    columns: [
      field('name', '姓名', must),
      field('tel', '电话', must),
      field('area', '管辖区域'),
      field('type', '“三长”类型', choices('网格长', '楼栋长', '单元长')),
      field('dwzw', '工作单位及职务'),
    ],
    list: ['name', 'type', 'area', 'dwzw'],
    about: 'tel',
  })
  const holders = [
    ['neighbour', '杨柳社区', '3号楼', '楼栋长', '小学教师'],
    ['director', '杨柳社区', '第二网格', '网格长', '杨柳社区主任'],
    ['worker', '杨柳社区', '5号楼2单元', '单元长', '杨柳社区网格员'],
  ] as const
  for (const [username, dept, area, type, dwzw] of holders) {
    // Name and phone come from `people`, so a record agrees with the person's own data. A username
    // that is not found there would stop the setup.
    const { nickname: name, phone: tel } = people.find((person) => person.username === username)!
    addRecords(server, 'cvra_sszdw', [[dept, { name, tel, area, type, dwzw }]])
  }

  // The same for everybody who lives there: an ID number that is still to be verified asks for nothing of others.
  server.get('citydata/dxbasegriduser/getGridUserByDeptId', ({ query: { deptId } }): GridUser[] => {
    // The query carries text, so the number of the department is compared as text.
    const staff = server.accounts.all.filter((one) => String(one.deptId) === deptId)
    const posts = { 网格员: '0', 社区主任: '1', 社区书记: '1' } as Record<string, string>
    // A job title that is not in `posts` gives an empty list, which `flatMap` drops. Director and
    // secretary share "1".
    const at = staff.flatMap(({ userId, nickname: name, phone: mobile, jobtitle }) =>
      posts[jobtitle] ? [{ userId, name, mobile, userType: posts[jobtitle] }] : [],
    )
    // Added apart, as this person is found by username and not by job title, and only when the
    // department asked for is theirs.
    const holders = staff.filter(({ username }) => username === 'neighbour')
    return [
      ...at,
      ...holders.map(({ userId, nickname: name, phone: mobile }) => ({ userId, name, mobile, userType: '楼栋长' })),
    ]
  })
}
