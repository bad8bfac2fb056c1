/*
 * Checks that two groups of rows in one form can each work on a record of their own.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { type Component, defineComponent, h, nextTick, reactive } from 'vue'
import FormRows from './formRows.vue'
import VForm from './vForm.vue'

test('a form over two records checks each row in its own', async () => {
  // The outer object has neither a name nor a remark at its top level. Rows checked against it
  // would both be called empty; checked in their own records, 张三 passes and only the empty remark
  // fails.
  const whole = reactive({ person: { name: '张三' }, kind: { remark: '' } })
  const required = (label: string, prop: string) => [{ label, prop, required: true }]
  const page = mount(
    defineComponent({
      setup: () => () =>
        h(VForm, { model: whole }, () => [
          h(FormRows as Component, { rows: required('姓名', 'name'), model: whole.person }),
          h(FormRows as Component, { rows: required('备注', 'remark'), model: whole.kind }),
        ]),
    }),
    { attachTo: document.body },
  )
  await vi.dynamicImportSettled()
  await flushPromises()
  expect(await page.getComponent(VForm).vm.validate()).toBe(false)
  await nextTick()
  expect(page.findAll('.form-item-error').map((error) => error.text())).toEqual(['请填写备注'])
})
