import { showModal } from '@/platform/feedback'
import { askForRight, type Right, rightState } from '@/platform/permissions'

/**
 * Explains why a right is needed before the system asks for it. Once decided, the answer is true either way:
 * the device itself then reports what is missing.
 */
export async function checkPermission(right: Right, explanation: string): Promise<boolean> {
  if ((await rightState(right)) !== 'undetermined') return true
  const { confirm } = await showModal({ title: '提示', content: explanation })
  return confirm && (await askForRight(right)) === 'granted'
}
