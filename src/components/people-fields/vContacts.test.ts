/*
 * Puts the contacts field inside a real form and checks that an incomplete contact is reported
 * both by the form's `check` and by the save button of the field's sheet, or by neither when
 * `lenient` is set.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import { type Component, defineComponent, h, reactive, ref } from 'vue'
import VForm from '@/components/form/vForm.vue'
import { shown } from '@/platform/feedback'
import { pageKey } from '@/platform/pages'
import VContacts from './vContacts.vue'

beforeEach(() => void (shown.toast = undefined))

test.each([
  { lenient: false, fault: '序号:1帮扶人联系方式错误' },
  { lenient: true, fault: undefined },
])('half a person holds up the form and its sheet, unless stored ones stay (lenient: $lenient)', async (one) => {
  // The name is filled in, but the strict check does not accept this landline number as a contact.
  const model = reactive({ helpers: [{ name: '曹丽娜', phone: '0475-8812345' }] })
  const form = ref<{ check: () => { errorMessage: string } | undefined }>()
  const props = { prop: 'helpers', label: '帮扶人信息', who: '帮扶人', lenient: one.lenient, value: model.helpers }
  const page = mount(
    defineComponent(() => () => h(VForm, { ref: form, model }, () => h(VContacts as Component, props))),
    {
      attachTo: document.body,
      global: { provide: { [pageKey as symbol]: { hooks: { back: new Set() }, typed: [] } } },
    },
  )
  // Nobody has opened the sheet since the app started.
  expect(form.value!.check()?.errorMessage).toBe(one.fault)
  await page.get('button').trigger('click')
  // Searched in the whole document, because the sheet need not lie inside the mounted wrapper.
  const sheet = document.querySelector<HTMLElement>('[role=dialog]')!
  const save = [...sheet.querySelectorAll('button')].find((button) => button.textContent?.includes('保存'))!
  save.click()
  expect(shown.toast?.text).toBe(one.fault)
  // The page is attached to the body, so it has to go before the next case looks for a dialog
  // there.
  page.unmount()
})
