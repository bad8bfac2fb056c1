/*
 * Draws a small workflow and reads the picture back out of the image address, to see which
 * elements were repainted and which name was written. The same instance is drawn once as running
 * and once as withdrawn.
 */
import { expect, it } from 'vitest'
import type { FlowGraph, YwStream } from '@/api/core/workflowywmain'
import { getSvg } from './diagram'

/**
 * The way runs from start over a to the gateway g, which leads to b or b1.
 */
const flow = {
  start: { outgoing: ['f0'] },
  a: { incoming: ['f0'], outgoing: ['f1'] },
  g: { type: 'ExclusiveGateways', outgoing: ['f2', 'f3'] },
  b: { incoming: ['f2'], outgoing: [] },
  b1: { incoming: ['f3'], outgoing: [] },
  f0: { sourceRef: 'start', targetRef: 'a' },
  f1: { sourceRef: 'a', targetRef: 'g' },
  f2: { sourceRef: 'g', targetRef: 'b' },
  f3: { sourceRef: 'g', targetRef: 'b1' },
} as unknown as FlowGraph
const shapes: Record<string, string> = { start: 'circle', g: 'polygon', a: 'rect', b: 'rect', b1: 'rect' }
const drawn = Object.keys(flow).map(
  (id) => `<g data-element-id="${id}"><g><${shapes[id] ?? 'path'} style="fill: white"/><text/></g></g>`,
)
const diagram = `<svg xmlns="http://www.w3.org/2000/svg">${drawn.join('')}</svg>`
/**
 * Step b1 is open for two people, and `pid` 1 tells that both came from the step at a.
 */
const streams = [
  { id: 1, pid: 0, taskId: 'a', blRyName: '李雷', jsTime: '2024-05-01 09:00:00' },
  { id: 2, pid: 1, taskId: 'b1', blRyName: '韩梅', jsTime: null },
  { id: 3, pid: 1, taskId: 'b1', blRyName: '王芳', jsTime: null },
] as YwStream[]

function draw(ywState: '办理中' | '已撤销') {
  const address = getSvg(diagram, { main: { ywState }, streams, flow, held: 'b1' })
  // `atob` gives one sign for each byte, so the Chinese text must be decoded as UTF-8 afterwards.
  const bytes = Uint8Array.from(atob(address.split(',')[1]!), (sign) => sign.charCodeAt(0))
  const picture = new DOMParser().parseFromString(new TextDecoder().decode(bytes), 'image/svg+xml')
  const of = (id: string) => picture.querySelector(`[data-element-id="${id}"]`)!
  // Shapes start out white, so any other style means that `getSvg` painted them.
  const isMarked = (id: string) => !of(id).querySelector('[style]')!.getAttribute('style')!.includes('white')
  return { marked: Object.keys(flow).filter(isMarked), text: of('b1').textContent }
}

it('marks the way that an instance took, and who has it', () => {
  // f2 and b stay white because no stream reached b. Two handlers at b1 shorten to the first name
  // with dots.
  expect(draw('办理中')).toEqual({ marked: ['start', 'a', 'g', 'b1', 'f0', 'f1', 'f3'], text: '【韩梅...】' })
  expect(draw('已撤销')).toEqual({ marked: ['a', 'b1'], text: '' })
  expect(getSvg('', { main: {}, streams, flow })).toBe('')
})
