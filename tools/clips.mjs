// Makes the clips of demo/media/clips: a minute of film and of music each, in fragments of four seconds. They are part
// of the repository, so this runs only to change them: `node tools/clips.mjs`, or with the names of some of them. It
// needs ffmpeg and Chromium.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { findChromium } from './chromium.mjs'
import { ROOT } from './prepare.mjs'

// Four scenes of a quarter of a minute, in the tones of a genre.
/** @type {Record<string, string[]>} */
const CLIPS = {
  coast: ['Drama', 'sea', 'lighthouse', 'hills', 'birds'],
  city: ['Thriller', 'city', 'bridge', 'rain', 'window'],
  forest: ['Adventure', 'forest', 'balloon', 'peak', 'birds'],
  desert: ['Action', 'dunes', 'road', 'peak', 'bridge'],
  shapes: ['Kids', 'shapes', 'balloon', 'planet', 'house'],
  studio: ['Documentary', 'city', 'shapes', 'bridge', 'peak'],
}

// The same for reels, in which two scenes share half a minute.
/** @type {Record<string, string[]>} */
const UPRIGHT_CLIPS = {
  tide: ['Romance', 'sea', 'lighthouse'],
  alley: ['Thriller', 'stairs', 'rain'],
  summit: ['Adventure', 'peak', 'balloon'],
  orbit: ['Science Fiction', 'planet', 'dunes'],
}

const wanted = process.argv.slice(2)
/** @param {string} name */
const isWanted = name => wanted.length === 0 || wanted.includes(name)

// At this rate four seconds hold a whole number of sound frames, so all fragments begin at the same moments.
const SAMPLE_RATE = 32000
const SECONDS = 60
const UPRIGHT_SECONDS = 32
const FRAGMENTS = '-movflags +empty_moov+delay_moov+default_base_moof+frag_keyframe -use_editlist 0 -map_metadata -1'
const PICTURE = `-c:v libx264 -profile:v main -level 3.0 -preset veryslow -tune animation -crf 24 -bf 0 -g 100 -keyint_min 100 -sc_threshold 0 -video_track_timescale ${SAMPLE_RATE}`

const folder = mkdtempSync(join(tmpdir(), 'clips-'))
const target = join(ROOT, 'demo/media/clips')
/** Texts hold several options each; a list holds options that may have blanks in them.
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
const { drawTitle } = await vite.ssrLoadModule('/demo/pictures/titleArt.ts')
const { typesetTitle } = await vite.ssrLoadModule('/demo/pictures/lettering.ts')
const { seededRandom } = await vite.ssrLoadModule('/demo/pictures/random.ts')
const { createShade } = await vite.ssrLoadModule('/demo/pictures/tones.ts')
const { readData } = await vite.ssrLoadModule('/demo/files.ts')
const genres = await readData('artwork.json')
const face = await readData('lettering/plain.json')

const browser = await chromium.launch({ executablePath: findChromium(), args: ['--no-sandbox'] })
const page = await browser.newPage()

/** @param {string} name @param {number} width @param {number} height @param {string} drawing */
async function paint(name, width, height, drawing) {
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${drawing}`)
  await page.screenshot({ path: join(folder, name), omitBackground: true })
}

// The seconds of the minute, in a ring that fills. On a live channel they agree with the clock on the wall.
for (let second = 0; second < SECONDS; second++) {
  const angle = (second / SECONDS) * 2 * Math.PI
  const end = `${50 + 44 * Math.sin(angle)} ${50 - 44 * Math.cos(angle)}`
  const digits = typesetTitle(
    String(second).padStart(2, '0'),
    face,
    { x: 20, y: 20, width: 60, height: 60 },
    { align: 'centre', stand: 'middle', largest: 27 },
  )
  await paint(
    `clock-${second}.png`,
    76,
    76,
    `<svg width="76" height="76" viewBox="0 0 100 100"><circle cx="50" cy="50" r="50" fill="#080c17" fill-opacity=".55"/><circle cx="50" cy="50" r="44" fill="none" stroke="#fff" stroke-opacity=".25" stroke-width="5"/><path fill="none" stroke="#f2a65e" stroke-width="5" d="M50 6A44 44 0 ${second > 30 ? 1 : 0} 1 ${end}"/>${digits.shape('#fff')}</svg>`,
  )
}

/** @param {string} name @param {string[]} clip @param {number} width @param {number} height */
async function paintScenes(name, [genre = '', ...scenes], width, height) {
  const canvas = { width: Math.round((width * 1000) / 1440), height: Math.round((height * 1000) / 1440) }
  for (const [index, scene] of scenes.entries()) {
    const look = { shade: createShade(genres[genre].tones), face, scene, random: seededRandom(`${name} ${scene}`) }
    const drawing = drawTitle('', 'still', canvas, look)
    const box = `width="${width}" height="${height}" viewBox="0 0 ${canvas.width} ${canvas.height}"`
    await paint(`${name}-${index}.png`, width, height, `<svg ${box}>${drawing}</svg>`)
  }
  return scenes
}

for (const [name, clip] of Object.entries(CLIPS)) {
  if (!isWanted(name)) continue
  const scenes = await paintScenes(name, clip, 2560, 1440)
  // The camera comes slowly nearer, or goes back.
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
    PICTURE,
    FRAGMENTS,
    [join(target, `${name}.mp4`)],
  )
  const stills = 'select=eq(mod(n\\,100)\\,50),scale=240:135,tile=5x3'
  ffmpeg(['-i', join(target, `${name}.mp4`), '-vf', stills], '-frames:v 1 -q:v 5', [join(target, `${name}.jpg`)])
}

for (const [name, clip] of Object.entries(UPRIGHT_CLIPS)) {
  if (!isWanted(name)) continue
  const scenes = await paintScenes(name, clip, 1440, 2560)
  const moves = scenes.map(
    (_, index) =>
      `[${index}]zoompan=z='1+0.12*on/425':x='(iw-iw/zoom)/2':y='(ih-ih/zoom)*${index ? 0.3 : 0.7}':d=425:s=360x640:fps=25,format=yuv420p[s${index}]`,
  )
  ffmpeg(
    scenes.flatMap((_, index) => ['-i', join(folder, `${name}-${index}.png`)]),
    '-framerate 1',
    ['-i', join(folder, 'clock-%d.png')],
    ['-filter_complex', `${moves.join(';')};[s0][s1]xfade=offset=16:duration=1[c];[c][2]overlay=(W-w)/2:H*0.22[v]`],
    `-map [v] -t ${UPRIGHT_SECONDS}`,
    PICTURE,
    FRAGMENTS,
    [join(target, `${name}.mp4`)],
  )
}

await browser.close()
await vite.close()

// Eight chords, held by soft voices or picked note by note. The last fades into the first, as the minute repeats.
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
      const held = CHORD_SECONDS + 3
      for (const note of chord) {
        add(index * CHORD_SECONDS, held, note, (time, phase) => {
          const swell = Math.sin((Math.PI * time) / held) ** 1.2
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
  // Without a container first, so that no player is told to skip the encoder's silent start.
  const plain = join(folder, `${language}.aac`)
  writeFileSync(raw, samples)
  ffmpeg(`-f s16le -ar ${SAMPLE_RATE} -ac 1 -stream_loop 1`, ['-i', raw], '-c:a aac -b:a 56k', [plain])
  const cut = `-frames:a ${(SECONDS * SAMPLE_RATE) / 1024} -frag_duration 4000000`
  ffmpeg(['-i', plain], '-c copy -bsf:a aac_adtstoasc', cut, FRAGMENTS, [join(target, `sound-${language}.mp4`)])
}
rmSync(folder, { recursive: true })
