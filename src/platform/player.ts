import { readonly, shallowReactive, watch } from 'vue'
import { topPage } from './pages'
import { phone } from './phone'

declare module './phone' {
  interface Phone {
    audio?: () => HTMLAudioElement
  }
}

/** Plays one sound at a time: another one takes the place of the one before. */
export function createPlayer() {
  let audio: HTMLAudioElement | undefined
  const state = shallowReactive({
    /** What plays now; empty text while nothing does. */
    playing: '',
    /** Seconds. */
    position: 0,
    /** Seconds, 0 until the player knows. */
    length: 0,
  })

  function element() {
    if (audio) return audio
    const created = phone('audio')?.() ?? new Audio()
    created.addEventListener('ended', stop)
    created.addEventListener('timeupdate', () => {
      state.position = created.currentTime
      if (Number.isFinite(created.duration)) state.length = created.duration
    })
    return (audio = created)
  }

  /** False when the sound cannot be played. */
  async function play(address: string): Promise<boolean> {
    const player = element()
    Object.assign(state, { playing: address, position: 0, length: 0 })
    player.src = address
    try {
      await player.play()
      return true
    } catch (error) {
      // Another sound, or a stop, took its place before it began.
      if ((error as Error).name === 'AbortError' || state.playing !== address) return true
      stop()
      return false
    }
  }

  function stop() {
    audio?.pause()
    state.playing = ''
  }

  return { state: readonly(state), play, stop }
}

/** All voice notes of the app share this one. Another page has no means to stop it: there it falls silent. */
export const notePlayer = createPlayer()
watch(topPage, notePlayer.stop)
