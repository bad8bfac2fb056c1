import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import type { Instance } from '../workflow/definition'
import { apps, records } from './setup'

/**
 * For workflows whose form is that of a data app: every instance is a record of the app and stays in step with it.
 *
 *     workflow(server, { code, name, ...recordsIn(server, 'cvra_csxj'), steps: { … } })
 */
export const recordsIn = (server: Server, dataApp: string) => ({
  dataApp,
  needs: 'DXROLE_CITY' as const,
  // Whoever reads the records reads how they were reviewed.
  readers: (user: Account) => server.can(user, 'DXROLE_CITY'),
  changed({ main, form, streams, files }: Instance) {
    const known = records(server).rows.find(({ workflowId }) => workflowId === main.id)
    if (main.ywState === '已撤销') return known && records(server).remove(known.id)
    const waitsFor = streams.filter(({ jsTime }) => !jsTime).map(({ blRyId }) => blRyId)
    const deptId = Number(form.deptId) || main.fqBmId
    const workflowFile = files.map(({ fileName, fileUrl }) => ({ label: fileName, value: fileUrl }))
    const record = known ?? records(server).add({ appCode: dataApp, workflowId: main.id })
    Object.assign(record, {
      appName: apps(server).rows.find(({ appCode }) => appCode === dataApp)?.appName,
      deptId,
      deptName: department(deptId)?.name,
      appInfo: JSON.stringify({ ...form, workflowFile, avueFrom: true }),
      examineState: !waitsFor.length ? '已审核' : waitsFor.includes(main.fqRyId) ? '填报中' : '审核中',
      createUserId: main.fqRyId,
      createUserName: main.fqRyName,
      createTime: main.fqTime,
    })
  },
})
