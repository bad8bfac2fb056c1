import captureUrl from './parts/capture.js?url&no-inline'
import type { ToEncoder } from './parts/mp3.worker'
import { phone } from './phone'

/** Makes one recording. */
export interface Recorder {
  /** The microphone is open by then, so that the first word is heard. */
  start(): void
  /** Also lets go of the microphone. */
  stop(): void
  /** The mp3 file, there once the recording was stopped or has reached its limit. */
  file: Promise<File>
}

declare module './phone' {
  interface Phone {
    recorder?: (maxSeconds: number) => Promise<Recorder>
  }
}

/** After a new release these files are gone, as pages are; workers don't tell of it by themselves. */
const tellMissing = () => dispatchEvent(new Event('vite:preloadError'))

const silence = (sound: MediaStream) => sound.getTracks().forEach((track) => track.stop())

/** Fails when there is no microphone or the user refuses it. */
export async function openRecorder(maxSeconds: number): Promise<Recorder> {
  const native = phone('recorder')
  if (native) return native(maxSeconds)
  const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
  const context = new AudioContext()
  try {
    await context.audioWorklet.addModule(captureUrl)
    await context.resume()
    return recorderOf(sound, context, maxSeconds)
  } catch (error) {
    silence(sound)
    void context.close()
    tellMissing()
    throw error
  }
}

function recorderOf(sound: MediaStream, context: AudioContext, maxSeconds: number): Recorder {
  const encoder = new Worker(new URL('./parts/mp3.worker.ts', import.meta.url), { type: 'module' })
  const send = (message: ToEncoder) =>
    encoder.postMessage(message, message instanceof Float32Array ? [message.buffer] : [])
  const capture = new AudioWorkletNode(context, 'capture')
  let state: 'open' | 'recording' | 'closed' = 'open'
  let limit: ReturnType<typeof setTimeout> | undefined

  function stop() {
    if (state === 'closed') return
    state = 'closed'
    clearTimeout(limit)
    silence(sound)
    void context.close()
    send('end')
  }

  function start() {
    state = 'recording'
    limit = setTimeout(stop, maxSeconds * 1000)
  }

  const file = new Promise<File>((resolve, reject) => {
    encoder.onerror = (error) => {
      tellMissing()
      reject(error)
    }
    encoder.onmessage = ({ data }: MessageEvent<Blob>) => resolve(new File([data], 'voice.mp3', { type: data.type }))
  }).finally(() => {
    stop()
    encoder.terminate()
  })

  send({ sampleRate: context.sampleRate })
  capture.port.onmessage = ({ data }: MessageEvent<Float32Array>) => state === 'recording' && send(data)
  context.createMediaStreamSource(sound).connect(capture).connect(context.destination)
  // A call that comes in takes the microphone away; what was said so far is kept.
  sound.getAudioTracks()[0]?.addEventListener('ended', stop)
  return { start, stop, file }
}
