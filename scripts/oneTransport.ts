import type { Plugin } from 'vite'

/** Every call goes by XMLHttpRequest, which tells of progress: the HTTP library's second way needn't load with the app. */
export function oneTransport(): Plugin {
  return {
    name: 'one-transport',
    apply: 'build',
    transform: (_, id) =>
      id.includes('/axios/lib/adapters/fetch.js')
        ? 'export const getFetch = () => false, isFetchAdapter = getFetch'
        : undefined,
  }
}
