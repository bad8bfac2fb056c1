import type { OwedPerson } from '@/api/citydata/dxwwkeypersonnel'
import type { FormRow } from '@/components/form/rows'
import PersonPicker from './personPicker.vue'

/** The person whom a report is about. Of one that began on the person's page, that is settled. */
export const about = <Report extends { isLog?: boolean }>(
  label: string,
  prop: string & keyof Report,
  take: (person: OwedPerson, report: Partial<Report>) => Partial<Report>,
): FormRow<Report> => ({
  label,
  prop,
  control: PersonPicker,
  placeholder: '请点击选择重点人员',
  required: '请选择重点人员!!',
  viewMode: ({ isLog }) => isLog || undefined,
  on: (report) => ({ pick: (person: OwedPerson) => Object.assign(report, take(person, report)) }),
})
