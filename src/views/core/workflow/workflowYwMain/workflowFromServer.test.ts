/*
 * Mounts the server-defined form with a handler's step and checks when values that the form fills
 * in by itself reach the form data: not while another field is edited, but on submitting.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import type { UserInfo } from '@/api/auth'
import type { SubFormMethods, SubFormProps } from '@/components/workflow/subForm'
import { useUserStore } from '@/store/user'
import WorkflowFromServer from './workflowFromServer.vue'

test("a handler's own name is handed over only once the step is complete", async () => {
  setActivePinia(createPinia())
  const user = useUserStore()
  user.userInfo = { id: 5, nickname: '陈建国', phone: '13800000005' } as UserInfo
  // Replaces the store's own loading, so the user set above stays as it is.
  user.loadMember = async () => undefined
  const column = [
    { type: 'input', prop: 'income', label: '收入' },
    { component: 'vUserName', prop: 'checkedBy', label: '核实人' },
    { type: 'input', prop: 'tel', label: '电话', value: '$store.getters.userInfo.phone' },
  ]
  const formData: Record<string, unknown> = { avueFrom: true, name: '赵明远' }
  const props = {
    config: { name: '申请', wfWinFormConfig: { column } },
    mode: '办理',
    formData,
    dqTask: { formConfig: column.map(({ prop }) => ({ key: prop })) },
    dqYwStream: {},
  } as unknown as SubFormProps
  // Plays the parent: what the form reports is merged into formData, where the assertions look for
  // it.
  const onChange = (fields: object) => Object.assign(formData, fields)
  const form = mount(WorkflowFromServer, { props: { ...props, onChange } })
  // Lets pending promises settle before the fields are looked up.
  await flushPromises()
  const [income, checkedBy, tel] = form.findAll<HTMLTextAreaElement>('textarea')
  expect([checkedBy!.element.value, tel!.element.value]).toEqual(['陈建国', '13800000005'])
  await income!.setValue('2000')
  // Name and phone already show in their fields, yet only the income that was typed has been
  // handed over.
  expect(formData).toEqual({ avueFrom: true, name: '赵明远', income: '2000' })
  await (form.vm as unknown as SubFormMethods).formSubmit!()
  expect(formData).toMatchObject({ income: '2000', checkedBy: '陈建国', tel: '13800000005' })
})
