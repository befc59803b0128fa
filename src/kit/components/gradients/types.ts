// The shape and the colour of each kind of gradient overlay.
import type { ClientColors } from '../../../base/app/operator/clientColors'
import { hexToRgba } from '../../styles/colors'
import { isPale } from '../../styles/contrast'
import type { GradientShape } from './shapes'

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
  /** A colour that replaces those of the operator. */
  override?: string
  inline?: boolean
  /** The value of `usePageBackgroundColor`. */
  page?: string
}

/** An operator can turn the gradient off with an empty colour, which no default may replace. */
export function gradientColor(type: GradientType, colors: ClientColors, options: Options = {}): string {
  const { override, inline, page = BLACK } = options
  const role = GRADIENT_TYPES[type].color
  const themeColor = (inline && role === 'hero' ? colors.inlineHero : undefined) ?? colors[role]
  return override ?? themeColor ?? (role === 'player' ? BLACK : page)
}

const FLAT_SCRIM_ALPHA = 0.45
/** Dark texts on a dark image need a nearly opaque light scrim. */
const LIGHT_SCRIM_ALPHA = 0.8

/** Adds transparency to a colour with six hexadecimal digits, and returns others as they are. */
export function flatScrimColor(color: string): string {
  if (!/^#?[\da-f]{6}$/i.test(color)) return color
  return hexToRgba(color, isPale(color) ? LIGHT_SCRIM_ALPHA : FLAT_SCRIM_ALPHA)
}
