import { isWebAddress } from '@/utils/webAddress'
import { post } from './core/bridge'

/** Plays the video that the query names as `url`. */
const address = new URLSearchParams(location.search).get('url') ?? ''
const player = document.querySelector('video')!

if (isWebAddress(address)) player.src = address
player.addEventListener('error', () => player.replaceWith('视频无法播放，请检查网络'))
post({ action: 'onReady' })
