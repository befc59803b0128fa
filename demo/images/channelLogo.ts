// Draws the logo of a channel or a provider: a symbol and the name on a plain background.
import { typesetTitle } from './lettering'
import type { ArtworkStyle, Canvas } from './titleArt'

// SVG paths of the symbols, each in a box of 100 by 100 units.
const SYMBOLS = [
  'M50 0a50 50 0 1 0 0 100a50 50 0 1 0 0-100M50 26a24 24 0 1 1 0 48a24 24 0 1 1 0-48',
  'M0 0h100L50 50l50 50H0z',
  'M0 0h42v100H0zM58 0a42 50 0 0 1 0 100z',
  'M0 100a100 100 0 0 1 100-100v44a56 56 0 0 0-56 56z',
  'M0 50a50 50 0 0 1 100 0zM0 60h100a50 40 0 0 1-100 0z',
  'M0 0h28v100H0zM36 30h28v70H36zM72 58h28v42H72z',
  'M50 0l50 50l-50 50l-50-50zM50 30l-20 20l20 20l20-20z',
  'M0 0h46v46H0zM54 54h46v46H54zM54 0h46l-46 46zM46 54v46H0z',
]

export function drawChannelLogo(
  name: string,
  { width, height }: Canvas,
  { shade, face, random }: ArtworkStyle,
): string {
  const [background, ink, accent] = random.pick([
    [0.1, 0.98, 0.8],
    [0.5, 1, 1],
    [0.92, 0.04, 0.36],
    [0.28, 0.98, 0.98],
  ] as const)
  const isWide = width > height * 1.3
  const side = 300
  const gap = 76
  const box = isWide
    ? { x: width * 0.1 + side + gap, y: height * 0.2, width: width * 0.8 - side - gap, height: height * 0.6 }
    : { x: 110, y: 0, width: width - 220, height: 260 }
  const size = { largest: 150 }
  const measured = typesetTitle(name, face, box, { ...size, align: 'centre', verticalAlign: 'top' })
  // In a square logo the name is below the symbol, and both are centred as one block.
  const top = (height - (isWide ? side : side + gap + measured.height)) / 2
  const lettering = isWide
    ? typesetTitle(name, face, box, { ...size, align: 'left', verticalAlign: 'middle' })
    : typesetTitle(name, face, { ...box, y: top + side + gap }, { ...size, align: 'centre', verticalAlign: 'top' })
  const transform = `translate(${Math.round(isWide ? width * 0.1 : (width - side) / 2)} ${Math.round(top)})scale(${side / 100})`
  return [
    `<rect width="${width}" height="${height}" fill="${shade(background)}"/>`,
    `<path fill="${shade(accent)}" fill-rule="evenodd" transform="${transform}" d="${random.pick(SYMBOLS)}"/>`,
    lettering.shape(shade(ink)),
  ].join('')
}
