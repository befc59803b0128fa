// Draws the picture of a title, a person or a channel at the asked size.
import { readData } from '../files'
import { drawChannelLogo } from './channelLogo'
import type { Typeface } from './lettering'
import type { PictureSubject } from './pictureSubjects'
import { drawPortrait } from './portrait'
import { seededRandom } from './random'
import type { SCENES } from './scenes/scenes'
import { drawBlurred, drawTitle, type Variant } from './titleArt'
import { createShade, rotateHue, type Tones } from './tones'

export type ArtworkSize = { width: number; height: number; blur: number }

type Genre = { tones: Tones; face: string; scenes: (keyof typeof SCENES)[] }

// Of a thinner strip only the middle is shown.
const LONGEST_SIDE = 8000
// A poster that is asked for so large fills a screen, and the application sets the title's logo over it.
const KEY_ART_WIDTH = 500
// So does that of a phone's details page with few pixels, which is asked for slimmer than a tile.
const isKeyArt = (width: number, height: number) => width >= KEY_ART_WIDTH || (width >= 280 && height > width * 1.53)

let genres: Promise<Record<string, Genre>> | undefined
const faces = new Map<string, Promise<Typeface>>()

function faceOf(name: string): Promise<Typeface> {
  const face = faces.get(name) ?? readData<Typeface>(`lettering/${name}.json`)
  faces.set(name, face)
  return face
}

export async function drawArtwork(
  { title, genre, kind }: PictureSubject,
  variant: Variant,
  { width, height, blur }: ArtworkSize,
) {
  genres ??= readData<Record<string, Genre>>('artwork.json')
  const known = await genres
  const random = seededRandom(title)
  const { tones, face, scenes } = known[genre ?? ''] ?? random.pick(Object.values(known))
  const look = {
    random,
    shade: createShade(rotateHue(tones, random.between(-16, 16))),
    face: await faceOf(kind === 'title' ? face : 'plain'),
    scene: random.pick(scenes),
  }
  // Everything is drawn on a canvas whose shorter side is 1000; the browser scales it.
  const scale = 1000 / Math.min(width, height)
  const longest = (side: number) => Math.min(LONGEST_SIDE, Math.round(side * scale))
  const canvas = { width: longest(width), height: longest(height) }
  const drawing = () => {
    if (blur > 0) return drawBlurred(canvas, look)
    if (kind === 'person') return drawPortrait(title, canvas, look)
    if (kind === 'channel' && variant !== 'still') return drawChannelLogo(title, canvas, look)
    return drawTitle(title, variant === 'poster' && isKeyArt(width, height) ? 'keyart' : variant, canvas, look)
  }
  const head = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice"`
  return `${head} viewBox="0 0 ${canvas.width} ${canvas.height}">${drawing()}</svg>`
}
