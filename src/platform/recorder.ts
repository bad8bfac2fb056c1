import captureUrl from './parts/capture.js?url&no-inline'
import type { ToEncoder } from './parts/mp3.worker'
import { phone } from './phone'

export interface Recording {
  stop(): void
  /** The mp3 file, there once the recording was stopped or has reached its limit. */
  file: Promise<File>
}

declare module './phone' {
  interface Phone {
    /** Starts recording; fails when the microphone is not there or refused. */
    record?: (maxSeconds: number) => Promise<Recording>
  }
}

const silence = (sound: MediaStream) => sound.getTracks().forEach((track) => track.stop())

export async function record(maxSeconds: number): Promise<Recording> {
  const start = phone('record')
  if (start) return start(maxSeconds)
  const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
  const context = new AudioContext()
  try {
    await context.audioWorklet.addModule(captureUrl)
    await context.resume()
  } catch (error) {
    silence(sound)
    void context.close()
    throw error
  }
  return encode(sound, context, maxSeconds)
}

function encode(sound: MediaStream, context: AudioContext, maxSeconds: number): Recording {
  const encoder = new Worker(new URL('./parts/mp3.worker.ts', import.meta.url), { type: 'module' })
  const send = (message: ToEncoder) =>
    encoder.postMessage(message, message instanceof Float32Array ? [message.buffer] : [])
  const capture = new AudioWorkletNode(context, 'capture')
  let running = true

  function stop() {
    if (!running) return
    running = false
    clearTimeout(limit)
    silence(sound)
    void context.close()
    send('end')
  }

  const file = new Promise<File>((resolve, reject) => {
    encoder.onerror = reject
    encoder.onmessage = ({ data }: MessageEvent<Blob>) => resolve(new File([data], 'voice.mp3', { type: data.type }))
  }).finally(() => {
    stop()
    encoder.terminate()
  })

  send({ sampleRate: context.sampleRate })
  capture.port.onmessage = ({ data }: MessageEvent<Float32Array>) => running && send(data)
  context.createMediaStreamSource(sound).connect(capture).connect(context.destination)
  const limit = setTimeout(stop, maxSeconds * 1000)
  // A call that comes in takes the microphone away; what was said so far is kept.
  sound.getAudioTracks()[0]?.addEventListener('ended', stop)
  return { stop, file }
}
