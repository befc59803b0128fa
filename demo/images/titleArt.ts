// Draws the artwork of titles: a scene and, in most variants, the name.
import { type TextAlignment, type TextBox, type Typeface, typesetTitle } from './lettering'
import type { Random } from './random'
import { SCENES } from './scenes/scenes'
import type { Shade } from './tones'

/** Aspect ratio of each variant, for requests with only one side. */
export const VARIANT_ASPECT_RATIOS = {
  poster: 2 / 3,
  widescreen: 16 / 9,
  background: 16 / 9,
  banner: 16 / 5,
  square: 1,
  tile: 1,
  logo: 5 / 2,
  still: 16 / 9,
  keyart: 2 / 3,
  promotion: 16 / 9,
  // Leaves space for a countdown in the middle, and for a billboard at the lower edge.
  advert: 16 / 9,
  // Dark enough for text in front of it.
  dusk: 16 / 9,
}
export type Variant = keyof typeof VARIANT_ASPECT_RATIOS
export const isVariant = (name: string): name is Variant => Object.hasOwn(VARIANT_ASPECT_RATIOS, name)

export type Canvas = { width: number; height: number }
export type ArtworkStyle = { shade: Shade; face: Typeface; scene: keyof typeof SCENES; random: Random }

// Lightness of the sky at its top and at the horizon, of the far and the near ground, and of the sun.
const EVENING = { top: 0.06, low: 0.76, far: 0.5, near: 0, glow: 1 }
const NIGHT = { top: 0, low: 0.42, far: 0.3, near: 0, glow: 0.94 }
const MORNING = { top: 0.32, low: 0.9, far: 0.62, near: 0.02, glow: 1 }
// The lettering on this sky is dark, so it isn't used for indoor scenes with their dark walls.
const NOON = { top: 0.98, low: 0.8, far: 0.6, near: 0.06, glow: 0.5 }

const INDOORS: ArtworkStyle['scene'][] = ['doorway', 'stairs', 'window']

const MARGIN = 84

type Layout = { horizon: number; focus: number; dim?: 'above' | 'below' | 'left'; text?: TextBox & TextAlignment }

function layoutOf(variant: Variant, { width, height }: Canvas, random: Random): Layout {
  const isPromotion = variant === 'promotion' || variant === 'advert'
  const isTextAbove = random.chance(0.4) || isPromotion
  const align = random.pick(['left', 'centre'] as const)
  const aside = random.between(70, 77) / 100
  if (variant === 'still') return { horizon: 0.62, focus: random.between(34, 66) / 100 }
  if (variant === 'keyart') return { horizon: 0.56, focus: aside - 0.2, dim: 'below' }
  if (isPromotion && width > height) {
    // Leaves space for the menu at the left, and for the dots of the slider below.
    const text = {
      x: width * 0.11,
      y: height * 0.24,
      width: width * (variant === 'advert' ? 0.34 : 0.42),
      height: height * 0.42,
    }
    return {
      horizon: 0.66,
      focus: aside,
      dim: 'left',
      text: { ...text, align: 'left', verticalAlign: 'middle', largest: 150 },
    }
  }
  // The application shows the title over a widescreen image that is as wide as a banner, so that image has no
  // lettering.
  const isBare = variant === 'background' || variant === 'dusk' || (variant === 'widescreen' && width > height * 2.6)
  if (isBare) return { horizon: 0.66, focus: aside, dim: 'left' }

  if (width > height * 1.3) {
    const isBanner = width > height * 2.6
    const largest = isBanner ? 300 : 170
    // Banners may lose some of their lower edge, so they need more space below the descenders.
    const bottom = isBanner ? height * 0.76 : height - MARGIN
    const y = height * 0.36
    const text = { x: MARGIN, y, width: width * 0.5 - MARGIN, height: bottom - y }
    return {
      horizon: 0.66,
      focus: aside,
      dim: 'left',
      text: { ...text, align: 'left', verticalAlign: 'bottom', largest },
    }
  }
  const text = { x: MARGIN, width: width - 2 * MARGIN, height: height * 0.34, align, largest: 230 }
  const focus = random.between(40, 60) / 100
  // Leaves space at the upper edge for ribbons and the favourite icon.
  if (isTextAbove)
    return { horizon: 0.78, focus, dim: 'above', text: { ...text, y: height * 0.13, verticalAlign: 'top' } }
  const y = height * 0.91 - text.height
  return { horizon: 0.7, focus, dim: 'below', text: { ...text, y, verticalAlign: 'bottom' } }
}

const gradient = (id: string, direction: string, stops: [at: number, colour: string, opacity?: number][]) =>
  `<linearGradient id="${id}" ${direction}>${stops
    .map(
      ([at, colour, opacity = 1]) =>
        `<stop offset="${at}" stop-color="${colour}"${opacity < 1 ? ` stop-opacity="${opacity}"` : ''}/>`,
    )
    .join('')}</linearGradient>`

const VEIL_DIRECTIONS = { above: 'x2="0" y2="1"', below: 'x1="0" y1="1" x2="0" y2="0"', left: '' }

export function drawTitle(title: string, variant: Variant, canvas: Canvas, style: ArtworkStyle): string {
  const { width, height } = canvas
  const { shade, face, random } = style
  if (variant === 'logo') {
    // Leaves space for descenders.
    const box = { x: 0, y: height * 0.1, width, height: height * 0.7 }
    return typesetTitle(title, face, box, { align: 'left', verticalAlign: 'middle', largest: 600 }).shape(shade(1))
  }
  const layout = layoutOf(variant, canvas, random)
  const { dim, text } = layout
  const mood = random.pick([EVENING, NIGHT, dim === 'above' && !INDOORS.includes(style.scene) ? NOON : MORNING])
  const lettering = text && typesetTitle(title, face, text, text)
  const unit = Math.min(width, height) / 100
  const lowest = height * layout.horizon
  const horizon = lettering && dim === 'below' ? Math.min(lowest, lettering.top - unit * 15) : lowest
  const scene = SCENES[style.scene]({
    ...mood,
    width,
    height,
    top: lettering && dim === 'above' ? lettering.top + lettering.height + unit * 7 : unit * 6,
    horizon,
    focus: width * layout.focus,
    unit,
    shade,
    random,
  })
  const sky = gradient('sky', `x2="0" y2="${(horizon / height).toFixed(2)}"`, [
    [0, shade(mood.top)],
    [0.55, shade((mood.top + mood.low) / 2)],
    [1, shade(mood.low)],
  ])
  const veil =
    dim && mood !== NOON
      ? gradient('veil', VEIL_DIRECTIONS[dim], [
          [0, shade(0), 0.86],
          [0.4, shade(0), 0.56],
          [0.68, shade(0), 0],
        ])
      : ''
  const all = `width="${width}" height="${height}"`
  return [
    `<defs>${sky}${veil}</defs><rect ${all} fill="url(#sky)"/>`,
    scene,
    veil && `<rect ${all} fill="url(#veil)"/>`,
    variant === 'dusk' && `<rect ${all} fill="${shade(0.1)}" opacity=".5"/>`,
    lettering?.shape(shade(mood === NOON ? 0.06 : 0.97)),
  ]
    .filter(Boolean)
    .join('')
}

/** Draws the blurred version of an image: only its background and its light. */
export function drawBlurred({ width, height }: Canvas, { shade, random }: ArtworkStyle): string {
  const mood = random.pick([EVENING, NIGHT, MORNING])
  const background = gradient('sky', 'x2="0" y2="1"', [
    [0, shade(mood.top)],
    [0.56, shade(mood.low * 0.8)],
    [1, shade(mood.near)],
  ])
  const light = `<radialGradient id="light" cx="${random.between(35, 65)}%" cy="45%" r="45%"><stop stop-color="${shade(mood.glow)}" stop-opacity=".6"/><stop offset="1" stop-color="${shade(mood.glow)}" stop-opacity="0"/></radialGradient>`
  const all = `width="${width}" height="${height}"`
  return `<defs>${background}${light}</defs><rect ${all} fill="url(#sky)"/><rect ${all} fill="url(#light)"/>`
}
