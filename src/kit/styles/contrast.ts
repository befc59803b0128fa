import { isDark, parseColor } from './colors'

/**
 * `large` and `small` texts need this contrast according to the accessibility guidelines. A colour that a designer has
 * `chosen` may have less.
 */
const MIN_CONTRAST = { chosen: 2, large: 3, small: 4.5 }

/** The colour itself if it is legible on that background or either can't be parsed, else white or nearly black. */
export function legibleColorOn(background: string, color: string, text: keyof typeof MIN_CONTRAST = 'large'): string {
  const [backgroundLight, textLight] = [luminance(background), luminance(color)]
  if (backgroundLight === undefined || textLight === undefined) return color
  const isLegible = (light: number) =>
    (Math.max(light, backgroundLight) + 0.05) / (Math.min(light, backgroundLight) + 0.05) >= MIN_CONTRAST[text]
  if (isLegible(textLight)) return color
  return isLegible(1) ? '#ffffff' : '#141414'
}

/** Whether white text isn't legible on this background. */
export const isPale = (background: string): boolean => legibleColorOn(background, '#ffffff') !== '#ffffff'

/** `legibleColorOn` for the small text of a tag. Light text may have less contrast. */
export const legibleColorOnTag = (background: string, color: string): string =>
  legibleColorOn(background, color, isDark(color) ? 'small' : 'large')

const WEIGHTS = [0.2126, 0.7152, 0.0722]

const luminance = (color: string) =>
  parseColor(color)?.channels.reduce((sum, channel, index) => sum + (channel / 255) ** 2.2 * WEIGHTS[index]!, 0)
