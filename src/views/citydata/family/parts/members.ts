/*
 * Builds the buttons that edit, delete or show a family member. Which page opens is decided only
 * when a button runs, from the labels of that member.
 */
import { familyApi, type FamilyMember } from '@/api/citydata/dxbasefamily'
import type { RecordButton } from '@/components/page/press'
import type { PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { readJson } from '@/utils/readJson'

/**
 * The page buttons need no more than these fields, so they also fit records that are not whole
 * family members.
 */
type Known = Pick<FamilyMember, 'baseId' | 'card' | 'labelType'>

/** Opens a page for somebody; people from abroad have pages of their own. */
const opens =
  (page: PagePath, foreignPage: PagePath) =>
  (text: string, query: object = {}): RecordButton<Known> => ({
    text,
    // A `labelType` of {"jwry":1} leads to the foreign page, which takes `id` and `idcard` and
    // drops `query`; {"jwry":0} or no such key leads to the other, which takes `idCard` with
    // `query`.
    run: ({ baseId: id, card, labelType }) =>
      readJson<{ jwry?: unknown }>(labelType)?.jwry
        ? navTo(foreignPage, { id, idcard: card })
        : navTo(page, { idCard: card, ...query }),
  })
const abroad = 'views/citydata/shiyourenkou/jwry'
export const changes = opens('views/citydata/family/familyMemberDetails', `${abroad}/jwryAdd`)
export const shows = opens('views/citydata/family/familyMemberSee', `${abroad}/jwrySee`)

/** What can be done with a member. */
export const memberButtons = (familyId?: string): RecordButton<FamilyMember>[] => [
  changes('编辑', { familyId }),
  {
    text: '删除',
    type: 'danger',
    ask: '确认删除该家庭成员?',
    done: '删除成功！！',
    // Deletion goes by `refId`, not by the `baseId` that opens the foreign pages.
    call: ({ refId }) => familyApi.deleteFamilyMember(refId),
  },
  shows('查看详情', { familyId }),
]
