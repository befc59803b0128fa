// Draws the image of a title, a person or a channel in the requested size.
import { readData } from '../files'
import { drawChannelLogo } from './channelLogo'
import type { ImageSubject } from './imageSubjects'
import type { Typeface } from './lettering'
import { drawPortrait } from './portrait'
import { seededRandom } from './random'
import type { SCENES } from './scenes/scenes'
import { drawBlurred, drawTitle, type Variant } from './titleArt'
import { createShade, rotateHue, type Tones } from './tones'

export type ArtworkSize = { width: number; height: number; blur: number }

type Genre = { tones: Tones; face: string; scenes: (keyof typeof SCENES)[] }

// Limits the canvas of extremely long or high images, of which only the middle is visible.
const MAX_CANVAS_SIDE = 8000
// A poster of this width has no lettering, because the application shows the title's logo over it.
const KEY_ART_WIDTH = 500
// The details page of a small phone requests a narrower image, which is recognised by being slimmer than a tile.
const isKeyArt = (width: number, height: number) => width >= KEY_ART_WIDTH || (width >= 280 && height > width * 1.53)

let genres: Promise<Record<string, Genre>> | undefined
const typefaces = new Map<string, Promise<Typeface>>()

function loadTypeface(name: string): Promise<Typeface> {
  const typeface = typefaces.get(name) ?? readData<Typeface>(`lettering/${name}.json`)
  typefaces.set(name, typeface)
  return typeface
}

export async function drawArtwork(
  { title, genre, kind }: ImageSubject,
  variant: Variant,
  { width, height, blur }: ArtworkSize,
) {
  genres ??= readData<Record<string, Genre>>('artwork.json')
  const genreStyles = await genres
  const random = seededRandom(title)
  const { tones, face, scenes } = genreStyles[genre ?? ''] ?? random.pick(Object.values(genreStyles))
  const style = {
    random,
    shade: createShade(rotateHue(tones, random.between(-16, 16))),
    face: await loadTypeface(kind === 'title' ? face : 'plain'),
    scene: random.pick(scenes),
  }
  // The shorter side of the canvas has 1000 units. The drawing is scaled to the requested size.
  const scale = 1000 / Math.min(width, height)
  const toCanvasUnits = (side: number) => Math.min(MAX_CANVAS_SIDE, Math.round(side * scale))
  const canvas = { width: toCanvasUnits(width), height: toCanvasUnits(height) }
  const draw = () => {
    if (blur > 0) return drawBlurred(canvas, style)
    if (kind === 'person') return drawPortrait(title, canvas, style)
    if (kind === 'channel' && variant !== 'still') return drawChannelLogo(title, canvas, style)
    return drawTitle(title, variant === 'poster' && isKeyArt(width, height) ? 'keyart' : variant, canvas, style)
  }
  const svgTag = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice"`
  return `${svgTag} viewBox="0 0 ${canvas.width} ${canvas.height}">${draw()}</svg>`
}
