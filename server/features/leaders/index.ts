/*
 * Gives staff a searchable list of the people in charge at the city's departments and streets. The
 * nested directory is flattened once into table rows, and the page address searches these and
 * returns them in the order in which they are written.
 */
import type { LeaderContact } from '../../../src/api/core/communicationmanagement'
import { partOf } from '../../../src/utils/partOf'
import { renewNumbers } from '../../core/holders'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'

/**
 * In the entries below, telephone holds the mobile number and phone the landline, which some
 * people lack.
 */
type Line = [name: string, post: string, telephone?: string, phone?: string]
/**
 * The outer key becomes groupName, the inner one departName.
 */
const directory: Record<string, Record<string, Line[]>> = {
  市级部门: {
    市委政法委: [
      ['龚建明', '书记', '13900008901', '0475-8230101'],
      ['季晓峰', '副书记', '13900008902'],
    ],
    市信访局: [['葛兰英', '局长', '13900008903', '0475-8230201']],
  },
  湖滨区: {
    柳荫街道: [
      ['韩冰', '街道主任', '13800000025', '0475-8231101'],
      ['贾文博', '综治专干', '13800000026'],
    ],
    望湖街道: [['康佳怡', '街道主任', '13800000027']],
  },
  东岭区: { 梅岭街道: [['潘宏伟', '街道主任', '13800000032', '0475-8232101']] },
}

/** How staff reach those in charge. */
export default (server: Server) => {
  server.menu('日常工作', [['领导通讯录', 'phone', 'green', 'views/core/ldlxfs/index', 'signedIn']], { city: true })

  const contacts = server.table<LeaderContact>('core/communicationmanagement', {
    see: 'city',
    rows: Object.entries(directory).flatMap(([groupName, departments]) =>
      Object.entries(departments).flatMap(([departName, people]) =>
        people.map(([name, post, telephone, phone]) => ({ groupName, departName, name, post, telephone, phone })),
      ),
    ),
  })
  // Passed as a function, so the rows are read when it is called and not at this point.
  renewNumbers(server.accounts, () => contacts.rows)
  // The order is the directory's own, whatever is asked for.
  server.city.get('core/communicationmanagement/page', ({ query }) => {
    // Looks at name, department and both numbers, but not at post or group. Without a search term
    // the empty string is used.
    const isPart = partOf(query.searchName ?? '')
    const found = contacts.rows.filter(({ name, departName, telephone, phone }) =>
      [name, departName, telephone, phone].some(isPart),
    )
    return pageOf(found, query)
  })
}
