import { parseColor } from './colors'

/** What large text needs by the accessibility guidelines. */
const LEAST_CONTRAST = 3

/** The colour itself, unless it can't be read on that ground: then white or black. */
export function legibleOn(ground: string, color: string): string {
  const [behind, own] = [luminance(ground), luminance(color)]
  if (behind === undefined || own === undefined) return color
  const isLegible = (light: number) =>
    (Math.max(light, behind) + 0.05) / (Math.min(light, behind) + 0.05) >= LEAST_CONTRAST
  if (isLegible(own)) return color
  return isLegible(1) ? '#ffffff' : '#141414'
}

const WEIGHTS = [0.2126, 0.7152, 0.0722]

const luminance = (color: string) =>
  parseColor(color)?.channels.reduce((sum, channel, index) => sum + (channel / 255) ** 2.2 * WEIGHTS[index]!, 0)
