/*
 * Holds a platform text and a message count in memory, each replaced whole by its action.
 */
import { defineStore } from 'pinia'

export const useAppStore = defineStore('app', {
  state: () => ({ platform: '', msgNum: 0 }),
  actions: {
    SET_PLATFORM(platform: string) {
      this.platform = platform
    },
    setMsgNum(count: number) {
      this.msgNum = count
    },
  },
})
