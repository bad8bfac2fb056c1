/** Runs beside the page, in the browser's sound thread: hands the microphone's samples on in small pieces. */
const size = 2048

class Capture extends AudioWorkletProcessor {
  piece = new Float32Array(size)
  filled = 0

  process([[samples]]) {
    if (!samples) return true
    this.piece.set(samples, this.filled)
    this.filled += samples.length
    if (this.filled < size) return true
    this.port.postMessage(this.piece, [this.piece.buffer])
    this.piece = new Float32Array(size)
    this.filled = 0
    return true
  }
}

registerProcessor('capture', Capture)
