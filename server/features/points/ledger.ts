import type { PointsEntry } from '../../../src/api/civora/dxbaseintegraldetailed'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { now } from '../../core/time'

/** What an entry says besides whose it is and who wrote it. */
type Written = Pick<PointsEntry, 'businessCode' | 'businessId' | 'businessName' | 'integralNum' | 'integralExplain'>

/** The points of everybody: what nobody has booked here does not exist. */
export function ledgerOf(server: Server) {
  const ledger = server.table<PointsEntry>('civora/dxbaseintegraldetailed')

  const balanceOf = (userId?: number) =>
    ledger.having('ascriptionUserId', userId).reduce((sum, { integralNum }) => sum + integralNum, 0)

  const book = ({ userId, nickname, phone }: Account, by: Account, written: Written) =>
    ledger.add({
      ...written,
      ascriptionUserId: userId,
      ascriptionUserName: nickname,
      ascriptionUserMobile: phone,
      createUserName: by.nickname,
      createTime: now(),
    }).id

  return { balanceOf, book }
}
