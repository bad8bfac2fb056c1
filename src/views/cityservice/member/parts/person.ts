/*
 * Provides the form rows and checks for a resident's phone, name, ID number and residence, and
 * fills a record from a photo of the identity card. All of it works on one record that the form
 * owns: the rows' handlers and `scanIDCard` write straight into it. Choosing a residence also sets
 * the fields that `describe` derives from the path. Whether that choice goes deep enough is asked
 * separately through `unfinished`, which needs the department list and is therefore asynchronous.
 */
import type { MemberRecord } from '@/api/cityservice/memberinfo'
import { ocrApi } from '@/api/core/ocr'
import { sameKey } from '@/components/choice/parts/entries'
import { department, idCard } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'
import type { TreeItem } from '@/components/picker/parts/treeItems'
import { hasConfig } from '@/core/hasConfig'
import { useDeptStore } from '@/store/dept'
import { masked, showToast } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import { isIdCard, readIdCard } from '@/utils/idCard'
import { chinese, type FormRule, isMobile, tidyName } from '@/utils/validate'
import { storeIdCardPhoto } from '@/utils/idCardPhoto'
import { readList } from '@/utils/readJson'
import { succeeded } from '@/utils/request'
import { takePhoto } from '@/utils/takePhoto'
import type { SysFile, UploadOptions } from '@/utils/uploadFile'
import { rule } from './passwordRules'

/** How residents say who they are: when they register, and when they ask to be verified. */

export const digits = (errorMessage: string): FormRule => ({ type: 'regular', checkRule: /^\d+$/, errorMessage })

/**
 * The first rule also fails on an empty entry, since it wants at least one digit; the second
 * judges the number as a whole.
 */
export const mobile: FormRow<{ phone: string }> = {
  label: '手机号码',
  prop: 'phone',
  inputType: 'tel',
  placeholder: '请输入手机号码',
  required: true,
  rules: [digits('请输入手机号'), rule(isMobile, '请输出正确的手机号')],
}
/**
 * '12a4' fails the first rule and '123' the second: the code has exactly four digits.
 */
export const smsCode: FormRow<{ smsCode: string }> = {
  label: '验证码',
  prop: 'smsCode',
  control: 'vSmsCode',
  placeholder: '短信验证码',
  required: true,
  rules: [digits('请输入验证码'), rule(({ length }) => length === 4, '验证码不符合规范')],
}
/**
 * Handlers for a name field, bound to the record they change.
 */
export const tidiesName = (record: { nickname?: string }) => ({
  // Tidies on leaving the field, not on every key, so that the text doesn't change under the
  // typing hand.
  blur: () => (record.nickname = tidyName(record.nickname ?? '')),
})
export const name: FormRow<MemberRecord> = {
  label: '姓名',
  prop: 'nickname',
  placeholder: '请输入你的名字',
  required: '请输入姓名',
  rules: rule(chinese, '姓名不符合规范'),
  on: tidiesName,
}
export const idNumber = idCard<MemberRecord>('身份证号', 'idcard', {
  inputType: 'idcard',
  placeholder: '请输入身份证号',
  required: '请输入身份证号',
  rules: rule(isIdCard, '身份证号不符合规范'),
})

/** Where the person lives. `describe` says what a record keeps of the path from the top of the tree down. */
export function useResidence(
  describe: (path: Place[], office?: Place) => Partial<Record<keyof MemberRecord, unknown>>,
) {
  const row = department<MemberRecord>('所属辖区', 'deptId', {
    required: true,
    rules: digits('请选择所辖区域'),
    // A function, so the configuration is read when the row asks for it and not when the row is
    // built.
    inputs: () => ({ deptId: hasConfig.value.deptId }),
    on: (record) => ({
      returnDataList(path: Place[]) {
        // The path runs from the top down and may end above level 3; `describe` then gets no
        // office.
        const office = path.find(({ deptLevel }) => deptLevel === 3)
        // Only the keys that `describe` returns are overwritten; the rest of the record stays.
        Object.assign(record, describe(path, office))
      },
    }),
  })
  /** What others have entered may stay as it is. */
  async function unfinished({ deptId }: Living, before: Living) {
    if (sameKey(deptId, before.deptId)) return undefined
    // Reached only when the department has changed, so an untouched residence costs no request.
    const departments = Object.values(await useDeptStore().getDept(hasConfig.value.deptId))
    // Only children shown in the tree count, as nobody could pick a hidden one. The loose
    // comparison accepts both 1 and '1'.
    const below = departments.some((dept) => sameKey(dept.parentId, deptId) && dept.deptShowTree == 1)
    return below ? '所属辖区请选择到最后一级' : undefined
  }
  return { row, unfinished }
}
type Living = { deptId?: MemberRecord['deptId'] }
type Place = TreeItem & { label?: string; deptLevel?: number }

/**
 * With ids 1, 5, 9 and 12 on levels 1 to 4, `orgaId` becomes 9. A path that stops at 5 falls back
 * to its top, 1. An empty path gives no `orgaId` and an empty `ssxq`.
 */
export const wholePath: Parameters<typeof useResidence>[0] = (path, office) => ({
  orgaId: (office ?? path[0])?.id,
  ssxq: path.map(({ label }) => label).join(','),
})

/** What the ID number says. */
export function getOtherInfo(idcard: string) {
  // The date is cut from the UTC form, so `birthday` has to stand for a moment that falls on the
  // right day in UTC.
  const { birthday, male } = readIdCard(idcard)
  return {
    birthday: birthday === undefined ? '' : new Date(birthday).toISOString().slice(0, 10),
    sex: male ? '男' : '女',
  }
}

export const photosOf = ({ sfzfj }: Partial<MemberRecord>) => readList<SysFile>(sfzfj)

/** Fills the record in from a photo of the identity card. `keep`: the photo stays even if nothing could be read. */
export async function scanIDCard(record: Partial<MemberRecord>, keep = false, upload?: UploadOptions) {
  const photo = await takePhoto()
  if (!photo) return
  // Remembered before the slow part, so that the message at the end appears only if the person is
  // still on this page.
  const page = topPage()
  await masked(async () => {
    const file = await storeIdCardPhoto(photo, upload)
    if (!file) return
    const sfzfj = JSON.stringify([file])
    // Stored before the recognition starts, so a failure there can't lose the photo.
    if (keep) record.sfzfj = sfzfj
    const reply = await ocrApi.getIdCardOCR(file.bucketName ?? '', file.fileName ?? '').catch(() => undefined)
    // A call that failed outright ends here without a message of this function; a reply that
    // reports failure goes on to the one below.
    if (!reply) return
    const card = succeeded(reply) ? reply.data : undefined
    // Replaces what was typed before, photo included. Without a recognised card these fields stay
    // as they were.
    if (card)
      Object.assign(record, { sfzfj, nickname: card.name, idcard: card.idcard, birthday: card.birthday, sex: card.sex })
    if (topPage() === page)
      showToast({ text: card ? '证件照片识别成功！' : '证件照片识别失败，请重新上传！', duration: 2000 })
  }, '正在识别证件照片,请稍后')
}
