import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { defineComponent, reactive, ref } from 'vue'
import VForm from './vForm.vue'
import VInput from './vInput.vue'

test('two empty required fields both say so, and each falls silent as it is filled', async () => {
  const model = reactive({ name: '', town: '' })
  const page = mount(
    defineComponent({
      components: { VForm, VInput },
      setup: () => ({ model, form: ref() }),
      template: `<VForm ref="form" :model="model">
        <VInput v-model:value="model.name" label="姓名" prop="name" required />
        <VInput v-model:value="model.town" label="乡镇" prop="town" required />
      </VForm>`,
    }),
    { attachTo: document.body },
  )
  expect(await page.findComponent(VForm).vm.validate()).toBe(false)
  await flushPromises()
  expect(page.findAll('.form-item-error').map((error) => error.text())).toEqual(['请填写姓名', '请填写乡镇'])
  await page.findAll('input')[0]!.setValue('张')
  await flushPromises()
  expect(page.findAll('.form-item-error').map((error) => error.text())).toEqual(['请填写乡镇'])
})
