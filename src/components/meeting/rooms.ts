/** A video room in which somebody receives. */
export interface ReceptionRoom {
  roomId: string | number
  name: string
  remark?: string
  tel?: string
  /** The usual one when left out. */
  password?: string
}
