import { createMp3Encoder } from 'wasm-media-encoders'

/** Samples become mp3 as they come, so that a recording is ready the moment it ends. */
export type ToEncoder = { sampleRate: number } | Float32Array | 'end'

const loading = createMp3Encoder()
const encoded: Uint8Array<ArrayBuffer>[] = []

self.onmessage = async ({ data }: MessageEvent<ToEncoder>) => {
  const encoder = await loading
  if (data === 'end') {
    encoded.push(new Uint8Array(encoder.finalize()))
    self.postMessage(new Blob(encoded, { type: 'audio/mpeg' }))
  } else if (data instanceof Float32Array) {
    encoded.push(new Uint8Array(encoder.encode([data])))
  } else {
    // Clear speech at 4 kB a second.
    encoder.configure({ sampleRate: data.sampleRate, channels: 1, bitrate: 32, outputSampleRate: 22050 })
  }
}
