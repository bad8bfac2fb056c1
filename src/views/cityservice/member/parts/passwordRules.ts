import { hasConfig } from '@/core/hasConfig'
import { passwordRules as rulesFor } from '@/utils/passwordRules'

export { rule } from '@/utils/passwordRules'

/** What this deployment asks of a new password. */
export const passwordRules = () => rulesFor(hasConfig.value.passwordVerification)
