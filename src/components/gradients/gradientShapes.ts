// How the colour of an overlay spreads over its box.
import { parseColor } from '../../styles/colors'
import { isPale } from '../../styles/contrast'

/** Full strength at an edge, held until `solid`, gone at `clear`; both in percent of the way to the other edge. */
type Fade = { from: 'left' | 'top' | 'bottom'; strength?: number; solid?: number; clear: number }

const SHAPES = {
  leftAndBottom: [
    { from: 'left', strength: 0.94, solid: 8, clear: 68 },
    { from: 'bottom', clear: 42 },
  ],
  leftAndLowerHalf: [
    { from: 'left', strength: 0.8, clear: 58 },
    { from: 'bottom', clear: 62 },
  ],
  leftAndHighBottom: [
    { from: 'left', solid: 18, clear: 72 },
    { from: 'bottom', solid: 14, clear: 62 },
  ],
  left: [
    { from: 'left', strength: 0.96, solid: 15, clear: 80 },
    { from: 'bottom', strength: 0.7, clear: 35 },
  ],
  // The operator's own pictures bring their texts with them.
  edges: [
    { from: 'left', strength: 0.7, clear: 16 },
    { from: 'bottom', clear: 34 },
  ],
  veil: [
    { from: 'left', strength: 0.6, solid: 100, clear: 100 },
    { from: 'bottom', clear: 60 },
  ],
  bottom: [{ from: 'bottom', solid: 4, clear: 72 }],
  bottomAndTop: [
    { from: 'bottom', solid: 6, clear: 75 },
    { from: 'top', strength: 0.5, clear: 22 },
  ],
  controls: [
    { from: 'bottom', strength: 0.9, clear: 48 },
    { from: 'top', strength: 0.8, clear: 34 },
  ],
  lowerThird: [{ from: 'bottom', strength: 0.92, clear: 45 }],
  downwards: [{ from: 'top', clear: 60 }],
} satisfies Record<string, Fade[]>

export type GradientShape = keyof typeof SHAPES

/** Pictures are dark, and so are the texts of a light page: what lies under those reaches as far as they do. */
const underDarkTexts = (fade: Fade): Fade =>
  fade.from === 'left' && fade.clear > 50 && fade.clear < 100
    ? { from: 'left', strength: 0.96, solid: 45, clear: 90 }
    : fade

const STEPS = 8
const smooth = (way: number) => way * way * (3 - 2 * way)

/** The background of a box. Its fades run out softly: a straight one shows its edge over a picture. */
export function gradientImage(shape: GradientShape, color: string): string {
  const { channels, alpha: opacity } = parseColor(color) ?? { channels: [0, 0, 0], alpha: 1 }
  const fades: Fade[] = SHAPES[shape]
  return (isPale(color) ? fades.map(underDarkTexts) : fades)
    .map(({ from, strength = 1, solid = 0, clear }: Fade) => {
      const stops = Array.from({ length: STEPS + 1 }, (_, step) => {
        const alpha = opacity * strength * (1 - smooth(step / STEPS))
        return `rgba(${channels.join(', ')}, ${alpha.toFixed(3)}) ${solid + ((clear - solid) * step) / STEPS}%`
      })
      return `linear-gradient(to ${OPPOSITE[from]}, ${stops.join(', ')})`
    })
    .join(', ')
}

const OPPOSITE = { left: 'right', top: 'bottom', bottom: 'top' }
