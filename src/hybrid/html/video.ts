import { isWebAddress } from '@/utils/webAddress'
import { post } from './core/bridge'

/** Plays the video that the query names as `url`. */
const address = new URLSearchParams(location.search).get('url') ?? ''
const player = document.querySelector('video')!

if (isWebAddress(address)) player.src = address
player.addEventListener('error', () => {
  // A bare text would pass for a page that did not load.
  const words = document.createElement('p')
  words.textContent = '视频无法播放，请检查网络'
  player.replaceWith(words)
})
post({ action: 'onReady' })
