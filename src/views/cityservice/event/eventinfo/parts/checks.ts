import { computed, nextTick, ref } from 'vue'
import { type FormItem, stillLoading } from '@/components/form/field'
import { answerOf, type FormHeading, type FormRow } from '@/components/form/rows'
import { isMissing } from '@/utils/validate'

/** What is said of a missing value, or what the function answers. */
type Check<Model> = string | ((record: Partial<Model>) => string | false | undefined)

export interface CheckedRow<Model extends object> extends FormRow<Model> {
  /**
   * Asked before saving, once the `rules` of all rows hold, in place of `required`. Rows are asked from the top down, in rounds:
   * `{ 1: '请输入发生地点' }` waits until round 0 is through.
   */
  check?: Check<Model> | Record<number, Check<Model>>
}

export type CheckedLine<Model extends object> = CheckedRow<Model> | FormHeading<Model>

interface CheckedForm {
  fields: Set<FormItem>
  validate: () => Promise<boolean>
}

const isRow = <Model extends object>(line: CheckedLine<Model>): line is CheckedRow<Model> => !('heading' in line)

function faultsOf<Model extends object>({ check = {}, prop }: CheckedRow<Model>, record: Partial<Model>) {
  const rounds = typeof check === 'object' ? check : { 0: check }
  return Object.entries(rounds).flatMap(([round, check]) => {
    const fault = typeof check === 'string' ? isMissing(record[prop!]) && check : check(record)
    return fault ? { round: Number(round), fault } : []
  })
}

/**
 * Checks in an order of their own: the first that fails is what the user is told. From then on every row says what is
 * wrong with it, else an empty form would be refused once for each of its fields.
 */
export function useChecks<Model extends object>(
  rows: () => CheckedLine<Model>[],
  record: () => Partial<Model>,
  isAsked: (row: CheckedRow<Model>) => unknown = ({ when }) => !when || when(record(), false),
) {
  const complaining = ref(false)

  function complaintOf(row: CheckedRow<Model>, record: Partial<Model>) {
    const errorMessage = complaining.value && faultsOf(row, record)[0]?.fault
    return errorMessage ? [{ type: 'customRule', validate: () => false, errorMessage }] : []
  }
  const lines = computed(() =>
    rows().map((line) => {
      if (!isRow(line)) return line
      const { check, rules = [], ...row } = line
      return {
        ...row,
        rules: (record: Partial<Model>) =>
          isAsked(line) ? [answerOf(rules as never, record), complaintOf(line, record)].flat() : [],
        unchecked: line.unchecked ?? (!!check && !line.rules && !complaining.value),
      } as FormRow<Model>
    }),
  )

  /** What is wrong, if anything, with the rows in this form. */
  async function fault(form: CheckedForm | null) {
    if (!form?.fields.size) return stillLoading
    complaining.value = false
    await nextTick()
    if (!(await form.validate())) return '表单验证失败'
    const [first] = rows()
      .flatMap((line) => (isRow(line) && isAsked(line) ? faultsOf(line, record()) : []))
      .toSorted((one, other) => one.round - other.round)
    if (!first) return undefined
    complaining.value = true
    await nextTick()
    await form.validate()
    return first.fault
  }

  return { lines, fault }
}
