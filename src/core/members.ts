/*
 * Puts a fixed set of helpers on the Vue app's global properties and derives their template types
 * from the same object, so that the two stay in step.
 */
import dayjs from 'dayjs'
import type { App } from 'vue'
import { get } from '@/config'
import * as events from '@/platform/events'
import { getPlatform, getShareUrlParams, navTo, showError, showSuccess, showToast } from './app'
import { care } from './care'
import { hasConfig } from './hasConfig'

const members = {
  $platform: getPlatform(),
  $class: get('class'),
  $care: care,
  $toast: showToast,
  $success: showSuccess,
  $error: showError,
  $navTo: navTo,
  $getShareUrlParams: getShareUrlParams,
  $date: dayjs,
  $bus: events,
}

declare module 'vue' {
  interface ComponentCustomProperties extends Readonly<typeof members> {
    readonly hasConfig: (typeof hasConfig)['value']
  }
}

/** What every page's template can use without an import. */
export function publishMembers(app: App) {
  Object.assign(app.config.globalProperties, members)
  // A getter reads hasConfig.value at each use; Object.assign would copy it once, at the start.
  Object.defineProperty(app.config.globalProperties, 'hasConfig', { get: () => hasConfig.value })
}
