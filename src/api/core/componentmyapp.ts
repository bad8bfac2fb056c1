import { path, request } from '@/utils/request'

/** A card of the user centre, as the server lists them. */
export interface UserCentreGroup {
  component: 'menuCard' | 'event' | (string & {})
  title?: string
  subTitle?: string
  /** "horizontal": tiles with counts; anything else: rows. */
  layout?: string
  /** Only for whoever is signed in. The name is part of stored records. */
  isDefalutHide?: boolean
  menus?: UserCentreEntry[]
  btn?: UserCentreEntry
}

export interface UserCentreEntry {
  name?: string
  /** Style class of a glyph, and its colour. */
  icon?: string
  color?: string
  /** Where `navTo` goes, and its gate. */
  url?: string
  mode?: string
  /** Permissions, one of which opening needs. */
  roles?: string[]
  /** Roles, to one of which the entry shows. */
  rolesIds?: (number | string)[]
  /** The call that brings the count, and where in the reply it stands. */
  badgeUrl?: string
  method?: string
  param?: object
  evalFun?: string
}

/** `data.config`: JSON text of the list of groups. */
export const getMyConfigMenu = (appCode: string) =>
  request.get<{ config?: string } | null>(path`core/component/componentmyapp/getByAppId/${appCode}`, undefined, {
    header: { isToken: false },
    isPrompt: false,
    load: false,
  })
