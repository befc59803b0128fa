import { isDark, parseColor } from './colors'

/** What texts need by the accessibility guidelines. */
const LEAST_CONTRAST = { large: 3, small: 4.5 }

/** The colour itself, unless it can't be read on that ground: then white or black. */
export function legibleOn(ground: string, color: string, text: keyof typeof LEAST_CONTRAST = 'large'): string {
  const [behind, own] = [luminance(ground), luminance(color)]
  if (behind === undefined || own === undefined) return color
  const isLegible = (light: number) =>
    (Math.max(light, behind) + 0.05) / (Math.min(light, behind) + 0.05) >= LEAST_CONTRAST[text]
  if (isLegible(own)) return color
  return isLegible(1) ? '#ffffff' : '#141414'
}

/** White can't be read there. */
export const isPale = (ground: string): boolean => legibleOn(ground, '#ffffff') !== '#ffffff'

/** `legibleOn` for the small text of a tag. A light one can be read on a strong colour from less contrast than a dark one. */
export const legibleOnTag = (ground: string, color: string): string =>
  legibleOn(ground, color, isDark(color) ? 'small' : 'large')

const WEIGHTS = [0.2126, 0.7152, 0.0722]

const luminance = (color: string) =>
  parseColor(color)?.channels.reduce((sum, channel, index) => sum + (channel / 255) ** 2.2 * WEIGHTS[index]!, 0)
