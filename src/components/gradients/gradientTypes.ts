// Which shape and which of the operator's colours each kind of overlay has.
import type { ClientColors } from '../../app/operator/clientColors'
import { hexToRgba } from '../../styles/colors'
import { isPale } from '../../styles/contrast'
import type { GradientShape } from './gradientShapes'

type Kind = { color: keyof ClientColors; landscape: GradientShape; portrait?: GradientShape }

const hero: Kind = { color: 'hero', landscape: 'leftAndBottom', portrait: 'bottomAndTop' }
const details: Kind = { color: 'details', landscape: 'left' }
const audio: Kind = { color: 'details', landscape: 'veil' }

const types = {
  hero,
  'hero-sleek': hero,
  'hero-single': hero,
  'hero-slider': { color: 'hero', landscape: 'leftAndLowerHalf', portrait: 'bottom' },
  'hero-compact-media': { color: 'hero', landscape: 'leftAndBottom' },
  'hero-slide': { color: 'hero', landscape: 'edges' },
  'details-miracle': { color: 'details', landscape: 'leftAndHighBottom', portrait: 'bottom' },
  'details-standard': details,
  'details-top': details,
  'details-sleek': details,
  'details-audio': audio,
  'details-rss': audio,
  'player-standard': { color: 'player', landscape: 'controls' },
  'player-ad': { color: 'player', landscape: 'left' },
  vod: { color: 'player', landscape: 'lowerThird' },
  'content-section': { color: 'contentSection', landscape: 'downwards' },
  profiles: { color: 'profiles', landscape: 'veil', portrait: 'bottomAndTop' },
} satisfies Record<string, Kind>

const BLACK = '#000000'

export type GradientType = keyof typeof types
export const GRADIENT_TYPES: Record<GradientType, Kind> = types

type Options = {
  /** Holds over the operator's colours. */
  given?: string
  inline?: boolean
  /** Of a page that lies on black: what a picture runs out into, where the operator names no colour. */
  page?: string
}

/** The empty text is a colour: none. */
export function gradientColor(type: GradientType, colors: ClientColors, options: Options = {}): string {
  const { given, inline, page = BLACK } = options
  const role = GRADIENT_TYPES[type].color
  const ofTheme = (inline && role === 'hero' ? colors.inlineHero : undefined) ?? colors[role]
  return given ?? ofTheme ?? (role === 'player' ? BLACK : page)
}

const FLAT_SCRIM_ALPHA = 0.45
/** Pictures are dark, and so are the texts of a light page. */
const LIGHT_SCRIM_ALPHA = 0.8

/** Only plain hexadecimal colours become translucent: the others bring an alpha value of their own. */
export function flatScrimColor(color: string): string {
  if (!/^#?[\da-f]{6}$/i.test(color)) return color
  return hexToRgba(color, isPale(color) ? LIGHT_SCRIM_ALPHA : FLAT_SCRIM_ALPHA)
}
