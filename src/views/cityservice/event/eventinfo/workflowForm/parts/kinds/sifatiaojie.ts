/*
 * Builds the form for a dispute to be mediated. Its sources are loaded through `sourcesFor` and
 * depend on the step of the workflow.
 */
import { mediationHint, sourcesFor } from '../../../parts/mediation'
import type { EventKind } from '../kind'
import { area, demand, description, eventType, place, reporter, time } from '../rows'

/** At these steps one mediation body takes a dispute up. */
const bodies: Record<string, string> = {
  Task_18wfpjo: '企业调委会',
  Task_0i0vxej: '百姓说事点',
  Task_0oatm8j: '镇、村两级调委会',
}

/** Disputes that people's mediation takes up. */
export const sifatiaojie: EventKind = {
  // A source that `qtJson` held at opening wins over the event's own, even an empty one, as `??`
  // passes over null and undefined alone.
  always: ({ caseSource }, extra) => ({ caseSource: extra?.caseSource ?? caseSource, eventType1: '人民调解' }),
  rows: (occasion) => [
    ...reporter(occasion),
    eventType(occasion, '调解类型', demand('请选择事件类别')),
    area(occasion),
    time(occasion, '纠纷发生时间'),
    place(occasion, '发生地点'),
    {
      label: '案件来源',
      prop: 'caseSource',
      control: 'vSelect',
      // At `Task_18wfpjo` only the source labelled 企业调委会 is offered; a step not in `bodies` gets
      // all that are open to 人民调解.
      optionsList: () => sourcesFor('人民调解', bodies[occasion.step.taskId ?? '']),
      required: occasion.required,
      check: '请选择案件来源',
    },
    description(occasion, {
      label: '纠纷调解描述',
      placeholder: mediationHint,
      required: false,
      check: undefined,
    }),
  ],
}
