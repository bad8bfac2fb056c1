/** A tab over a list; the red dot tells of something unread in it. */
export interface ListTab {
  id: string | number
  name: string
  dot?: boolean
}
