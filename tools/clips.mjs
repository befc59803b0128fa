// Creates the video and audio clips in demo/media/clips. They are part of the repository: run `node tools/clips.mjs`,
// or with the names of some clips, only to change them. It needs ffmpeg and Chromium.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { findChromium } from './chromium.mjs'
import { ROOT } from './prepare.mjs'

// The clips by name. Each has a genre, which gives the colours, and four scenes of 15 seconds.
/** @type {Record<string, string[]>} */
const CLIPS = {
  coast: ['Drama', 'sea', 'lighthouse', 'hills', 'birds'],
  city: ['Thriller', 'city', 'bridge', 'rain', 'window'],
  forest: ['Adventure', 'forest', 'balloon', 'peak', 'birds'],
  desert: ['Action', 'dunes', 'road', 'peak', 'bridge'],
  shapes: ['Kids', 'shapes', 'balloon', 'planet', 'house'],
  studio: ['Documentary', 'city', 'shapes', 'bridge', 'peak'],
}

// Vertical clips for reels: a genre, and two scenes of 16 seconds.
/** @type {Record<string, string[]>} */
const VERTICAL_CLIPS = {
  tide: ['Romance', 'sea', 'lighthouse'],
  alley: ['Thriller', 'stairs', 'rain'],
  summit: ['Adventure', 'peak', 'balloon'],
  orbit: ['Science Fiction', 'planet', 'dunes'],
}

const wanted = process.argv.slice(2)
/** @param {string} name */
const isWanted = name => wanted.length === 0 || wanted.includes(name)

// At this rate, four seconds have a whole number of audio frames, so the fragments of all clips begin at the same
// times.
const SAMPLE_RATE = 32000
const SECONDS = 60
const VERTICAL_CLIP_SECONDS = 32
const FRAGMENTS = '-movflags +empty_moov+delay_moov+default_base_moof+frag_keyframe -use_editlist 0 -map_metadata -1'
const VIDEO_ENCODING = `-c:v libx264 -profile:v main -level 3.0 -preset veryslow -tune animation -crf 24 -bf 0 -g 100 -keyint_min 100 -sc_threshold 0 -video_track_timescale ${SAMPLE_RATE}`

const folder = mkdtempSync(join(tmpdir(), 'clips-'))
const target = join(ROOT, 'demo/media/clips')
/** A string is split at its spaces into several options. Options with spaces of their own are passed as an array.
 * @param {(string | string[])[]} options */
const ffmpeg = (...options) => {
  const args = options.flatMap(each => (typeof each === 'string' ? each.split(' ') : each))
  execFileSync('ffmpeg', ['-loglevel', 'error', '-y', ...args], { stdio: 'inherit' })
}

const vite = await createServer({
  root: ROOT,
  configFile: false,
  appType: 'custom',
  server: { middlewareMode: true, watch: null },
})
const { drawTitle } = await vite.ssrLoadModule('/demo/images/titleArt.ts')
const { typesetTitle } = await vite.ssrLoadModule('/demo/images/lettering.ts')
const { seededRandom } = await vite.ssrLoadModule('/demo/images/random.ts')
const { createShade } = await vite.ssrLoadModule('/demo/images/tones.ts')
const { readData } = await vite.ssrLoadModule('/demo/files.ts')
const genres = await readData('artwork.json')
const face = await readData('lettering/plain.json')

const browser = await chromium.launch({ executablePath: findChromium(), args: ['--no-sandbox'] })
const page = await browser.newPage()

/** @param {string} name @param {number} width @param {number} height @param {string} drawing */
async function saveImage(name, width, height, drawing) {
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${drawing}`)
  await page.screenshot({ path: join(folder, name), omitBackground: true })
}

// A clock for each second of the minute, as a ring that fills. On a live channel it shows the actual second.
for (let second = 0; second < SECONDS; second++) {
  const angle = (second / SECONDS) * 2 * Math.PI
  const end = `${50 + 44 * Math.sin(angle)} ${50 - 44 * Math.cos(angle)}`
  const digits = typesetTitle(
    String(second).padStart(2, '0'),
    face,
    { x: 20, y: 20, width: 60, height: 60 },
    { align: 'centre', verticalAlign: 'middle', largest: 27 },
  )
  await saveImage(
    `clock-${second}.png`,
    76,
    76,
    `<svg width="76" height="76" viewBox="0 0 100 100"><circle cx="50" cy="50" r="50" fill="#080c17" fill-opacity=".55"/><circle cx="50" cy="50" r="44" fill="none" stroke="#fff" stroke-opacity=".25" stroke-width="5"/><path fill="none" stroke="#f2a65e" stroke-width="5" d="M50 6A44 44 0 ${second > 30 ? 1 : 0} 1 ${end}"/>${digits.shape('#fff')}</svg>`,
  )
}

/** @param {string} name @param {string[]} clip @param {number} width @param {number} height */
async function saveSceneImages(name, [genre = '', ...scenes], width, height) {
  const canvas = { width: Math.round((width * 1000) / 1440), height: Math.round((height * 1000) / 1440) }
  for (const [index, scene] of scenes.entries()) {
    const style = { shade: createShade(genres[genre].tones), face, scene, random: seededRandom(`${name} ${scene}`) }
    const drawing = drawTitle('', 'still', canvas, style)
    const box = `width="${width}" height="${height}" viewBox="0 0 ${canvas.width} ${canvas.height}"`
    await saveImage(`${name}-${index}.png`, width, height, `<svg ${box}>${drawing}</svg>`)
  }
  return scenes
}

for (const [name, clip] of Object.entries(CLIPS)) {
  if (!isWanted(name)) continue
  const scenes = await saveSceneImages(name, clip, 2560, 1440)
  // The camera slowly zooms in or out.
  const moves = scenes.map((_, index) => {
    const zoom = index % 2 === 0 ? '1+0.14*on/400' : '1.14-0.14*on/400'
    return `[${index}]zoompan=z='${zoom}':x='(iw-iw/zoom)*${index % 2 ? 0.3 : 0.7}':y='(ih-ih/zoom)*0.6':d=400:s=640x360:fps=25,format=yuv420p[s${index}]`
  })
  const fades =
    '[s0][s1]xfade=offset=15:duration=1[a];[a][s2]xfade=offset=30:duration=1[b];[b][s3]xfade=offset=45:duration=1[c]'
  ffmpeg(
    scenes.flatMap((_, index) => ['-i', join(folder, `${name}-${index}.png`)]),
    '-framerate 1',
    ['-i', join(folder, 'clock-%d.png')],
    ['-filter_complex', `${moves.join(';')};${fades};[c][4]overlay=W-w-20:20[v]`],
    `-map [v] -t ${SECONDS}`,
    VIDEO_ENCODING,
    FRAGMENTS,
    [join(target, `${name}.mp4`)],
  )
  const stills = 'select=eq(mod(n\\,100)\\,50),scale=240:135,tile=5x3'
  ffmpeg(['-i', join(target, `${name}.mp4`), '-vf', stills], '-frames:v 1 -q:v 5', [join(target, `${name}.jpg`)])
}

for (const [name, clip] of Object.entries(VERTICAL_CLIPS)) {
  if (!isWanted(name)) continue
  const scenes = await saveSceneImages(name, clip, 1440, 2560)
  const moves = scenes.map(
    (_, index) =>
      `[${index}]zoompan=z='1+0.12*on/425':x='(iw-iw/zoom)/2':y='(ih-ih/zoom)*${index ? 0.3 : 0.7}':d=425:s=360x640:fps=25,format=yuv420p[s${index}]`,
  )
  ffmpeg(
    scenes.flatMap((_, index) => ['-i', join(folder, `${name}-${index}.png`)]),
    '-framerate 1',
    ['-i', join(folder, 'clock-%d.png')],
    ['-filter_complex', `${moves.join(';')};[s0][s1]xfade=offset=16:duration=1[c];[c][2]overlay=(W-w)/2:H*0.22[v]`],
    `-map [v] -t ${VERTICAL_CLIP_SECONDS}`,
    VIDEO_ENCODING,
    FRAGMENTS,
    [join(target, `${name}.mp4`)],
  )
}

await browser.close()
await vite.close()

// Both audio tracks use these eight chords: one holds them, the other picks them note by note. The last chord fades
// into the first, because the clip repeats.
const CHORDS = [
  [45, 57, 60, 64, 67],
  [41, 53, 57, 60, 64],
  [48, 55, 60, 64, 71],
  [43, 55, 59, 62, 69],
  [45, 57, 60, 64, 72],
  [38, 53, 57, 60, 65],
  [41, 53, 57, 60, 67],
  [43, 55, 59, 62, 67],
]
const CHORD_SECONDS = SECONDS / CHORDS.length

/** @param {(add: (start: number, seconds: number, note: number, voice: (time: number, phase: number) => number) => void) => void} compose */
function music(compose) {
  const samples = new Float32Array(SECONDS * SAMPLE_RATE)
  compose((start, seconds, note, voice) => {
    const frequency = 440 * 2 ** ((note - 69) / 12)
    for (let index = 0; index < seconds * SAMPLE_RATE; index++) {
      const time = index / SAMPLE_RATE
      const at = (Math.round(start * SAMPLE_RATE) + index) % samples.length
      samples[at] = (samples[at] ?? 0) + voice(time, 2 * Math.PI * frequency * time)
    }
  })
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0)
  return Buffer.from(Int16Array.from(samples, sample => (sample / loudest) * 16000).buffer)
}

const TRACKS = {
  en: music(add => {
    for (const [index, chord] of CHORDS.entries()) {
      const noteSeconds = CHORD_SECONDS + 3
      for (const note of chord) {
        add(index * CHORD_SECONDS, noteSeconds, note, (time, phase) => {
          const swell = Math.sin((Math.PI * time) / noteSeconds) ** 1.2
          return swell * (Math.sin(phase) + 0.5 * Math.sin(phase * 1.003) + 0.15 * Math.sin(2 * phase))
        })
      }
    }
  }),
  de: music(add => {
    for (const [index, chord] of CHORDS.entries()) {
      for (let step = 0; step < 15; step++) {
        const note = (chord[(step * 2) % chord.length] ?? 60) + (step % 3 === 0 ? 12 : 0)
        add(index * CHORD_SECONDS + step / 2, 2.5, note, (time, phase) => {
          return (
            Math.min(1, time * 200) *
            Math.exp(-2.6 * time) *
            (Math.sin(phase) + 0.3 * Math.sin(4 * phase) * Math.exp(-9 * time))
          )
        })
      }
    }
  }),
}

for (const [language, samples] of Object.entries(TRACKS)) {
  if (!isWanted(`sound-${language}`)) continue
  const raw = join(folder, `${language}.raw`)
  // Encoded without a container first: otherwise the file would tell players to skip the encoder's silent start.
  const plain = join(folder, `${language}.aac`)
  writeFileSync(raw, samples)
  ffmpeg(`-f s16le -ar ${SAMPLE_RATE} -ac 1 -stream_loop 1`, ['-i', raw], '-c:a aac -b:a 56k', [plain])
  const cut = `-frames:a ${(SECONDS * SAMPLE_RATE) / 1024} -frag_duration 4000000`
  ffmpeg(['-i', plain], '-c copy -bsf:a aac_adtstoasc', cut, FRAGMENTS, [join(target, `sound-${language}.mp4`)])
}
rmSync(folder, { recursive: true })
