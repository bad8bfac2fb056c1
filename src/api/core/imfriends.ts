import { type ApiResponse, path, request } from '@/utils/request'

type Id = string | number

interface ImFriend {
  friendUserId: Id
  friendNickName: string
  friendUserAvatar?: string
  /** Under this letter the name stands in the list. */
  firstPy: string
}

interface ImColleague {
  userId: Id
  nickname: string
  phone: string
  avatar?: string
  firstPy: string
}

interface ImColleagueGroup {
  部门信息: { name: string }
  部门同事?: ImColleague[] | null
}

/** The colleagues, by department, stand beside the data. */
type FriendsReply = ApiResponse<ImFriend[] | null> & { pra?: ImColleagueGroup[] | null }

const base = 'core/imfriends'

export const imFriendsApi = {
  myFriends: (): Promise<FriendsReply> => request.get(`${base}/myfriends`),
  addFriend: (phone: string) => request.get(`${base}/addFriend/${path`${phone}`}`, undefined, { once: true }),
}
