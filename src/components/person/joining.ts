import { familyApi } from '@/api/citydata/dxbasefamily'
import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { refusalOf, succeeded } from '@/utils/request'

/**
 * One may belong to several families: whoever takes somebody into this one is told where they are in another. A colleague
 * may have deleted this one meanwhile: what was entered of the person isn't lost with it.
 */
export function joining(familyId?: string | number) {
  let home: string | undefined
  let isGone = false
  return {
    /** Finds that out; answers why it couldn't. */
    async check(idCard = '') {
      if (!familyId) return undefined
      const [reply, family] = await Promise.all([
        peopleLabelApi.getFamilyInfoByIdCard(idCard),
        familyApi.getFamily(familyId),
      ])
      const refused = [reply, family].find((one) => !succeeded(one))
      if (refused) return refusalOf(refused)
      isGone = !family.data
      home = reply.data.find((other) => String(other.familyId) !== String(familyId))?.ywMcPath
      return undefined
    },
    question(name = '') {
      if (isGone) return `该家庭已被删除，只登记${name}的个人资料？`
      return home ? `${name}已登记在${home}，确认加入本家庭？` : ''
    },
    /** Whether the user was told so: only then the person is stored without a family. */
    isGone: () => isGone,
  }
}
