/*
 * Mounts the rows for applicants, respondents and agents in a form and compares the messages shown
 * after validation. A case gives the rows, a model and the expected texts in the order of the
 * page; an empty list means that the form accepts the model. Requests answer with empty data, so
 * no label comes from a dictionary: `certificateName` and `categoryName` have to be in the model.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { type Component, h, nextTick } from 'vue'
import FormRows from '@/components/form/formRows.vue'
import VForm from '@/components/form/vForm.vue'
import { agentRows, applicantRows, respondentRows } from './party'

// Only `request` is replaced; the module's other helpers stay real.
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  request: { get: async () => ({ code: 0, data: [] }) },
}))

/**
 * The label, not the code, turns on the check of the number: "E1" fails with this card and passes
 * with the passport.
 */
const card = { certificateCode: '1', certificateName: '居民身份证' }
const passport = { certificateCode: '2', certificateName: '护照' }
const person = { name: '林晓雯', sex: '2', nation: '01', tel: '13800000002', personnelCategory: '1' }
/**
 * The category ends in "单位", so digits and brackets in the name pass, and sex and nation may be
 * missing.
 */
const company = { name: '好邻居超市（2店）', tel: '13800000002', personnelCategory: '4', categoryName: '单位' }
const files = { relationshipAttachments: '[{}]', authorizationAttachments: '[{}]' }
const agent = { ...passport, ...files, name: '钱多多', tel: '13900000016', idcard: 'E1', relationship: '朋友' }
const rights = { type: '委托代理人', delegatedAuthorityType: '一般代理' }

test.each([
  ['an applicant', applicantRows, { ...person, ...passport, certificateNumber: 'E1' }, []],
  ['a company', applicantRows, { ...company, ...passport, certificateNumber: '91150' }, []],
  ['an applicant without number', applicantRows, { ...person, ...card }, ['请输入证件号码']],
  ['a wrong ID number', applicantRows, { ...person, ...card, certificateNumber: 'E1' }, ['请输入证件号码']],
  ['a respondent of whom little is known', respondentRows, { name: '孙玉珍', sex: '2' }, []],
  ['a respondent with an empty card', respondentRows, { name: '孙玉珍', sex: '2', ...card }, ['证件号码不符合规范']],
  ['a Latin name', respondentRows, { name: 'Sun', sex: '2' }, ['姓名不符合规范']],
  ['an agent', agentRows, { ...agent, ...rights, address: '北街' }, []],
  ['a short address', agentRows, { ...agent, ...rights, address: '北' }, ['地址应该在2-20字符之内']],
  [
    'removed files',
    agentRows,
    { ...agent, ...rights, address: '北街', relationshipAttachments: '[]' },
    ['请添加关系附件'],
  ],
])('of %s the form says what is wrong', async (_, rows, model, faults) => {
  const form = mount(VForm as Component, {
    attachTo: document.body,
    props: { model },
    slots: { default: () => h(FormRows as Component, { rows }) },
    global: { plugins: [createPinia()] },
  })
  // Dynamic imports and the stubbed answers have to be through before validation, or rows could
  // still be missing.
  await vi.dynamicImportSettled()
  await flushPromises()
  ;(form.vm as unknown as { validate: () => unknown }).validate()
  // Messages reach the page only with the next rendering.
  await nextTick()
  expect(form.findAll('.form-item-error').map((error) => error.text())).toEqual(faults)
  form.unmount()
})
