// Creates the tunes in demo/media/tunes for the demo's songs, episodes and radio stations. They are part of the
// repository: run `node tools/tunes.mjs` only to change them. It needs the MP3 encoder `lame`.
import { execFileSync } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { ROOT } from './prepare.mjs'

// At these rates, every MP3 frame has 96 bytes and lasts 24 ms. Without a bit reservoir, frames don't depend on each
// other.
const SAMPLE_RATE = 24000
const ENCODING = '--quiet -r -s 24 -m m --resample 24 --cbr -b 32 --nores -t - -'
const SECONDS = 24
const BYTES = SECONDS * 4000
const BAR = SECONDS / 8

/** @typedef {(time: number, phase: number) => number} Voice */
/** @param {number} decay @param {number} overtone @returns {Voice} */
const struck = (decay, overtone) => (time, phase) =>
  Math.min(1, time * 150) *
  Math.exp(-decay * time) *
  (Math.sin(phase) + 0.35 * Math.sin(overtone * phase) * Math.exp(-5 * time))
/** @type {Voice} */
const held = (time, phase) =>
  0.25 * Math.sin((Math.PI * time) / (2 * BAR)) ** 2 * (Math.sin(phase) + Math.sin(phase * 1.004))

const MAJOR = [0, 2, 4, 5, 7, 9, 11]
const MINOR = [0, 2, 3, 5, 7, 8, 10]

// `chords` are steps of the scale, one a bar; `figure` is what is played over each, with null for a rest.
const TUNES = {
  tide: { key: 57, scale: MINOR, chords: [0, 5, 2, 6, 0, 3, 5, 4], voice: struck(2.2, 2), figure: [0, 2, 4, 7, 4, 2] },
  breeze: {
    key: 62,
    scale: MAJOR,
    chords: [0, 4, 5, 3, 0, 4, 3, 3],
    voice: struck(5, 3),
    figure: [0, 4, 7, 4, 9, 7, 4, 2, 7, 4, 2, 4],
  },
  lamp: {
    key: 53,
    scale: MAJOR,
    chords: [1, 4, 0, 5, 1, 4, 2, 5],
    voice: struck(1.5, 4),
    figure: [6, null, 4, 9, null, 8, 6, null],
  },
  pulse: {
    key: 52,
    scale: MINOR,
    chords: [0, 0, 5, 6, 0, 2, 3, 6],
    voice: struck(9, 2),
    figure: [0, 7, 0, 4, 0, 7, 9, 4, 0, 7, 0, 4, 11, 9, 7, 4],
  },
  hush: { key: 60, scale: MAJOR, chords: [3, 0, 1, 5, 3, 0, 4, 4], voice: struck(1.1, 2), figure: [4, null, 7, 2] },
}

const target = join(ROOT, 'demo/media/tunes')
mkdirSync(target, { recursive: true })

for (const [name, { key, scale, chords, voice, figure }] of Object.entries(TUNES)) {
  const samples = new Float32Array(SECONDS * SAMPLE_RATE)
  /** Notes that last beyond the end continue at the beginning.
   * @param {number} start @param {number} step @param {Voice} sound */
  const add = (start, step, sound) => {
    const note = key + 12 * Math.floor(step / 7) + (scale[(step + 14) % 7] ?? 0)
    const frequency = 440 * 2 ** ((note - 69) / 12)
    for (let index = 0; index < 2 * BAR * SAMPLE_RATE; index++) {
      const time = index / SAMPLE_RATE
      const sampleIndex = (Math.round(start * SAMPLE_RATE) + index) % samples.length
      samples[sampleIndex] = (samples[sampleIndex] ?? 0) + sound(time, 2 * Math.PI * frequency * time)
    }
  }
  for (const [bar, chord] of chords.entries()) {
    add(bar * BAR, chord - 7, struck(1, 2))
    for (const step of [0, 2, 4]) add((bar + 7.5) * BAR, chord + step, held)
    for (const [beat, step] of figure.entries()) {
      if (step !== null) add((bar + beat / figure.length) * BAR, chord + step, voice)
    }
  }
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0)
  const tune = Buffer.from(Int16Array.from(samples, sample => (sample / loudest) * 18000).buffer)
  // Encodes the tune three times in a row, because only the middle one continues without a click when it repeats.
  const encoded = execFileSync('lame', ENCODING.split(' '), { input: Buffer.concat([tune, tune, tune]) })
  writeFileSync(join(target, `${name}.mp3`), encoded.subarray(BYTES, 2 * BYTES))
}
