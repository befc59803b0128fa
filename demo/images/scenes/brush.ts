// Drawing functions for scenes.
import type { Random } from '../random'
import type { Shade } from '../tones'

export type SceneContext = {
  width: number
  height: number
  /**
   * `top` is the upper edge of the free sky, `horizon` that of the ground, and `focus` the horizontal position of the
   * subject.
   */
  top: number
  horizon: number
  focus: number
  /** A hundredth of the shorter side. */
  unit: number
  shade: Shade
  /** Lightness of the far and the near ground. */
  far: number
  near: number
  /** Lightness of the sun, the moon and lamps. */
  glow: number
  random: Random
}

export const indexRange = (count: number) => Array.from({ length: count }, (_, index) => index)

/** SVG path data with rounded numbers, which keeps images small. */
export const outline = (texts: TemplateStringsArray, ...values: number[]) =>
  texts.reduce((path, text, index) => `${path}${Math.round(values[index - 1]!)}${text}`)

/** Draws a filled shape: draw(colour)`M0 0h10v10z`. */
export const draw =
  (fill: string) =>
  (texts: TemplateStringsArray, ...values: number[]) =>
    `<path fill="${fill}" d="${outline(texts, ...values)}"/>`

export function disc(x: number, y: number, radius: number, fill: string, opacity = 1) {
  const opacityAttribute = opacity < 1 ? ` fill-opacity="${opacity}"` : ''
  return `<circle cx="${Math.round(x)}" cy="${Math.round(y)}" r="${Math.round(radius)}" fill="${fill}"${opacityAttribute}/>`
}

export function line(width: number, colour: string, path: string) {
  return `<path fill="none" stroke="${colour}" stroke-width="${Math.max(2, Math.round(width))}" d="${path}"/>`
}

/** Draws a sun or a moon in the free sky. If `glow` is below 1, it may be a crescent. */
export function sun({ shade, glow, top, random }: SceneContext, x: number, wantedY: number, radius: number): string {
  const colour = shade(glow)
  const y = Math.max(wantedY, top + radius)
  if (glow < 1 && random.chance(0.5)) {
    const r = Math.min(radius, 130) * 0.8
    return draw(colour)`M${x} ${y - r}a${r} ${r} 0 1 0 ${r} ${r * 1.3}a${r * 0.86} ${r * 0.86} 0 0 1 ${-r} ${-r * 1.3}z`
  }
  return disc(x, y, radius * 1.9, colour, 0.07) + disc(x, y, radius * 1.4, colour, 0.1) + disc(x, y, radius, colour)
}

/** Draws a smooth line of hills from edge to edge, filled to the bottom. */
export function ridge(
  { width, height, random }: SceneContext,
  y: number,
  rise: number,
  fill: string,
  waves = 3,
): string {
  const waveWidth = width / waves
  const start = -waveWidth * (1 + random.between(0, 90) / 100)
  const tops = indexRange(waves + 4).map(() => y - random.between(0, Math.round(rise)))
  const curves = tops.map((top, index) => {
    const x = start + index * waveWidth
    return outline`Q${x} ${top} ${x + waveWidth / 2} ${(top + (tops[index + 1] ?? top)) / 2}`
  })
  return `<path fill="${fill}" d="M${Math.round(start)} ${tops[0]}${curves.join('')}V${height}H${Math.round(start)}z"/>`
}

/** Colours of the layers of ground, from far to near. */
export const groundColors = ({ shade, far, near }: SceneContext, count: number) =>
  indexRange(count).map(index => shade(far + ((near - far) * index) / (count - 1)))

/** Draws a person seen from behind, who gives the scene its scale. */
export function personFromBehind(x: number, ground: number, tall: number, fill: string): string {
  const t = tall / 20
  const body = `q${t * 2.6} ${-t * 2.4} ${t * 5.2} 0l${t} ${t * 7}h${-t * 1.4}l${-t * 0.8} ${t * 7}h${-t * 2.8}l${-t * 0.8} ${-t * 7}h${-t * 1.4}z`
  const start = outline`M${x - t * 2.6} ${ground - t * 14}`
  const rounded = body.replace(/-?\d+\.\d+/g, value => Number(value).toFixed(1))
  return `${disc(x, ground - t * 17.6, t * 2, fill)}<path fill="${fill}" d="${start}${rounded}"/>`
}
