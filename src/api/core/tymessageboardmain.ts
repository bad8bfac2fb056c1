/*
 * Reads and writes board messages and the types they are sorted by. Both get their basic calls
 * from `resource`; types can also be listed by theme.
 */
import { path, request, type RequestOptions, resource } from '@/utils/request'

export interface BoardMessage {
  id: number
  themeId: number | string
  themeName: string
  typeId: number
  typeName: string
  /** 1 yes, 0 no; so is `isAnonymous`. */
  isOpen: number
  isAnonymous: number
  lyContent: string
  lyUserId: number
  createTime: string
  /** 1: somebody has decided on it. */
  spState: number
  /** 1 passed, 0 not. */
  spResult?: number | null
  spUserName?: string
  spDeptName?: string
  spTime?: string
}

export interface BoardMessageType {
  id: number
  themeId: number
  typeName: string
}

/**
 * Shared by both resources and the list by theme, so a change here reaches them all.
 */
const quiet: RequestOptions = { isPrompt: false, load: false }

export const messageBoardApi = resource<BoardMessage>('core/tymessageboardmain', quiet)
export const messageBoardTypeApi = {
  ...resource<BoardMessageType>('core/tymessageboardtype', quiet),
  // Takes the id as text, while a type's own `themeId` is a number and has to be converted first.
  getByThemeIdList: (themeId: string) =>
    request.list<BoardMessageType>(path`core/tymessageboardtype/list/${themeId}`, undefined, quiet),
}
