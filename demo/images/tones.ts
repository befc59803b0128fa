// The colours of an image: a scale from the genre's darkest tone through the middle one to the lightest.

export type Tones = readonly [dark: string, middle: string, light: string]

/** 0 is the darkest tone, 0.5 the middle one, 1 the lightest. */
export type Shade = (lightness: number) => string

/**
 * Needs a colour with `#` and six digits. The short form `#fff` would give 255, 15 and NaN.
 */
const toRgb = (colour: string) => [1, 3, 5].map(at => Number.parseInt(colour.slice(at, at + 2), 16))

/**
 * A share of 0 gives `from`, 1 gives `to`. The padding keeps two digits for values below 16.
 */
function mix(from: string, to: string, share: number): string {
  const target = toRgb(to)
  const mixed = toRgb(from).map((value, index) => Math.round(value + (target[index]! - value) * share))
  return `#${mixed.map(value => value.toString(16).padStart(2, '0')).join('')}`
}

/**
 * Each half of the scale is stretched to a share from 0 to 1: 0.25 is halfway from dark to middle,
 * 0.75 halfway from middle to light. Lightness outside 0 to 1 is clamped.
 */
export const createShade =
  ([dark, middle, light]: Tones): Shade =>
  lightness =>
    lightness < 0.5 ? mix(dark, middle, Math.max(0, lightness) * 2) : mix(middle, light, Math.min(1, lightness) * 2 - 1)

/**
 * Turns each colour around the grey axis, which keeps its average except for rounding and
 * clamping. By 120 degrees, `#ff0000` becomes `#00ff00`.
 */
export function rotateHue([dark, middle, light]: Tones, degrees: number): Tones {
  const angle = (degrees * Math.PI) / 180
  const [along, across] = [Math.cos(angle), Math.sin(angle) / Math.sqrt(3)]
  const turn = (colour: string) => {
    const values = toRgb(colour)
    const grey = (values[0]! + values[1]! + values[2]!) / 3
    const turnedValues = values.map((value, index) => {
      const [next, last] = [values[(index + 1) % 3]!, values[(index + 2) % 3]!]
      return Math.min(255, Math.max(0, Math.round(grey + (value - grey) * along + (last - next) * across)))
    })
    return `#${turnedValues.map(value => value.toString(16).padStart(2, '0')).join('')}`
  }
  return [turn(dark), turn(middle), turn(light)]
}
