/*
 * Sets up the menus and lookups for video visits and keeps the rooms opened for calls. A call goes
 * through `open`, which checks the caller's right, resolves the people called, settles a room
 * number and password, stores the row and only then sends messages, because they carry the row's
 * id. Whoever follows a message exchanges that id for number and password at
 * `verificationConferenceRoom`, which looks at the same row to see who belongs to the call.
 */
import type { ServicePhone } from '../../../src/api/cityservice/appfuwudianhuaconfig'
import type { ConferenceRoom } from '../../../src/api/core/hstconferenceroom'
import type { RoomConfig } from '../../../src/api/core/meetingroomconfig'
import { toQuery } from '../../../src/utils/query'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { phones, receptions } from './receptions'

interface Room extends ConferenceRoom {
  /**
   * Together with `userIds` this decides who is given the room's password.
   */
  createUserId: number
  /** Those it was opened for. */
  userIds: number[]
}

/** From this number on each call has a room of its own. */
const ownRooms = 20_000
/**
 * Gives 100000 to 999999: `Math.random()` stays below 1, so at most 899999 is added and the first
 * digit is not zero.
 */
const sixDigits = () => String(Math.floor(Math.random() * 900_000) + 100_000)

/** Video rooms: those in which offices receive, and those that staff open for each other. */
export default (server: Server) => {
  const folder = 'views/cityservice/bangong'
  const appointments = `${folder}/shipinyuyue/index/index` as const
  const team = '警地融合服务团队'
  const police = toQuery({ name: `${team}视频接待室`, tel: '0475-8231806', code: team })
  server.menu('办事服务', [
    ['视频预约', 'video', 'purple', appointments, 'verified'],
    ['法院接待', 'law', 'blue', `${folder}/shipinyuyue/index/fayuanIndex`, 'verified'],
    ['警民视频', 'police', 'blue', `${folder}/shipinyuyue/index/publicIndex?${police}`, 'verified'],
  ])
  server.homeTiles('一键办理', [['视频预约', 'Video visit', 'video', 'Purple', appointments, 'verified']])
  const receiving = `${folder}/shipinyuyue/jiedai` as const
  const isMediator = ({ roles }: Account) => roles.includes('ROLE_MEDIATOR')
  const mediation = `${receiving}/rmtjMeetRoom` as const
  // The mediation page is listed twice under opposite conditions: here for those who are not
  // mediators, below for staff who are. So nobody finds it in both menus.
  server.menu('办事服务', [['人民调解室', 'mediation', 'green', mediation, 'verified']], {
    when: (user) => !isMediator(user),
  })
  server.menu(
    '日常工作',
    [
      ['视频会议', 'video', 'purple', `${folder}/duorenhuiyi/index`, 'signedIn'],
      // Whoever receives needs no verified identity, as those who come to them do.
      ['视频接访', 'video', 'orange', `${receiving}/index`, 'signedIn'],
      ['视频接待', 'video', 'teal', `${receiving}/duogongnengIndex`, 'signedIn'],
    ],
    { staff: true },
  )
  server.menu(
    '日常工作',
    [
      ['法院接访', 'law', 'blue', `${receiving}/fayuanIndex`, 'signedIn'],
      ['人民调解室', 'mediation', 'green', mediation, 'signedIn'],
    ],
    { staff: true, when: isMediator },
  )

  server.dict('yuyuedianhua', { court: '法院预约电话', petitions: '信访预约电话' })
  server.table<ServicePhone>('cityservice/appfuwudianhuaconfig', { see: 'everyone', rows: phones })
  server.open.get('core/meetingroomconfig/code/:code', ({ params }): RoomConfig | null => {
    const reception = receptions[params.code]
    return reception ? { title: reception.title, config: JSON.stringify(reception.rooms) } : null
  })

  const rooms = server.table<Room>('conferenceRooms')
  function open(user: Account, ids: string, room: unknown) {
    if (!server.can(user, 'DXROLE_WORK')) throw refuse('您没有权限发起视频会议')
    const userIds = server.accounts
      .named(ids)
      .map(({ userId }) => userId)
      .filter(server.accounts.isInUse)
    // `every` is true for an empty list as well, so this refuses a call that reaches nobody and a
    // call to oneself alone.
    if (userIds.every((one) => one === user.userId)) throw refuse('没有可以呼叫的人员')
    // A room of 10713 is kept as it is. With 0, with 20000 or with text that is no number (NaN
    // fails both comparisons) the call gets a number of its own.
    const isDistrict = Number(room) > 0 && Number(room) < ownRooms
    // Read before the new row is added: with 7 as the last id, the call gets room 20007.
    const hysId = isDistrict ? Number(room) : ownRooms + rooms.lastId
    const { id } = rooms.add({
      hysId,
      // A district's room is the same for all who call there; any other is for those who are called.
      hysPassword: rooms.rows.find((one) => one.hysId === hysId)?.hysPassword ?? sixDigits(),
      createUserId: user.userId,
      userIds,
    })
    // The messages carry the row's id but not the password, which has to be fetched by somebody
    // who belongs to the call.
    const call = { msgType: '视频会议', businessId: String(id) }
    for (const userId of userIds.filter((one) => one !== user.userId))
      tell(server, userId, '视频会议', `${user.nickname}邀请您参加视频会议`, call)
    // The way back for whoever drops out of it: no news to himself.
    tell(server, user.userId, '视频会议', '您发起了视频会议', { ...call, sendUserId: user.userId })
    return { id }
  }
  server.get('core/hstconferenceroom/friendhst/:ids/:room', ({ params, user }) => open(user, params.ids, params.room))
  // The address that results when the list of ids is empty. It passes through the same checks,
  // with 0 for the room.
  server.get('core/hstconferenceroom/friendhst//:room', ({ user }) => open(user, '', 0))

  server.get('core/hstconferenceroom/verificationConferenceRoom/:id', ({ params, user }) => {
    const room = rooms.find(params.id)
    // An unknown id and a room of other people get the same refusal, so the answer does not reveal
    // which ids exist.
    if (!room || ![room.createUserId, ...room.userIds].includes(user.userId)) throw refuse('会议室不存在或已关闭')
    return { hysId: room.hysId, hysPassword: room.hysPassword }
  })
}
