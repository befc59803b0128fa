// The shapes of gradient overlays: where their colour starts, and how it fades out.
import { parseColor } from '../../styles/colors'
import { isPale } from '../../styles/contrast'

/**
 * A colour that starts at an edge with the fraction `strength` of its opacity, keeps that until `solid`, and is
 * transparent from `clear`. `solid` and `clear` are percentages of the way to the opposite edge.
 */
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
  // For the operator's slides, which have no texts over their images.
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

/** Makes a wide fade from the left nearly opaque, as a light overlay has to be behind dark texts. */
const underDarkTexts = (fade: Fade): Fade =>
  fade.from === 'left' && fade.clear > 50 && fade.clear < 100
    ? { from: 'left', strength: 0.96, solid: 45, clear: 90 }
    : fade

const STEPS = 8
const easeInOut = (progress: number) => progress * progress * (3 - 2 * progress)

/** The fades are eased, because the end of a linear one would be visible as an edge on an image. */
export function gradientImage(shape: GradientShape, color: string): string {
  const { channels, alpha: opacity } = parseColor(color) ?? { channels: [0, 0, 0], alpha: 1 }
  const fades: Fade[] = SHAPES[shape]
  return (isPale(color) ? fades.map(underDarkTexts) : fades)
    .map(({ from, strength = 1, solid = 0, clear }: Fade) => {
      const stops = Array.from({ length: STEPS + 1 }, (_, step) => {
        const alpha = opacity * strength * (1 - easeInOut(step / STEPS))
        return `rgba(${channels.join(', ')}, ${alpha.toFixed(3)}) ${solid + ((clear - solid) * step) / STEPS}%`
      })
      return `linear-gradient(to ${OPPOSITE[from]}, ${stops.join(', ')})`
    })
    .join(', ')
}

const OPPOSITE = { left: 'right', top: 'bottom', bottom: 'top' }
