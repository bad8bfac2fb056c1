import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { refusalOf, succeeded } from '@/utils/request'

/** One may belong to several families: whoever takes somebody into this one is told where they are in another. */
export function joining(familyId?: string | number) {
  let home: string | undefined
  return {
    /** Finds that out; answers why it couldn't. */
    async check(idCard = '') {
      if (!familyId) return undefined
      const reply = await peopleLabelApi.getFamilyInfoByIdCard(idCard)
      if (!succeeded(reply)) return refusalOf(reply)
      home = reply.data.find((other) => String(other.familyId) !== String(familyId))?.ywMcPath
      return undefined
    },
    question: (name = '') => (home ? `${name}已登记在${home}，确认加入本家庭？` : ''),
  }
}
