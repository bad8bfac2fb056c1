import { type Component, createApp } from 'vue'
import { stepBack } from './parts/stepBack'

/**
 * Lays a view over the whole app and answers what it emits as `done`; nothing when the user leaves it by the
 * back key, which closes the view and not the page below.
 */
export function showOverlay<Answer>(view: Component, props: object = {}): Promise<Answer | undefined> {
  return new Promise((resolve) => {
    let answer: Answer | undefined
    const place = document.createElement('div')
    place.className = 'overlay'
    const app = createApp(view, {
      ...props,
      onDone: (value?: Answer) => {
        answer = value
        stepBack()
      },
    })
    const state = history.state as { depth?: number } | null
    history.pushState({ ...state, depth: (state?.depth ?? 0) + 1 }, '')
    addEventListener(
      'popstate',
      () => {
        app.unmount()
        place.remove()
        resolve(answer)
      },
      { once: true },
    )
    document.querySelector('.phone')!.append(place)
    app.mount(place)
  })
}
