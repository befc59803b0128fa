// Typesets titles with the outlines of free fonts, so that images don't depend on installed fonts.
export type Typeface = {
  capHeight: number
  /** By pair of characters. All measures are in font units. */
  kerning: Record<string, number>
  /** Advance and outline of each character. */
  glyphs: Record<string, [advance: number, outline: string]>
}

export type TextBox = { x: number; y: number; width: number; height: number }
/** `largest` limits the height of capital letters. */
export type TextAlignment = { align: 'left' | 'centre'; verticalAlign: 'top' | 'middle' | 'bottom'; largest: number }

// Typefaces that only have capitals need no space for descenders.
const lineHeightOf = ({ capHeight, glyphs }: Typeface) => capHeight * ('a' in glyphs ? 1.42 : 1.22)

// Characters that the typeface lacks lose their accent or are left out.
function lettersOf(text: string, { glyphs }: Typeface): string {
  const cased = 'a' in glyphs ? text : text.toUpperCase()
  return [...cased]
    .map(letter => (letter in glyphs ? letter : (letter.normalize('NFD')[0] ?? '')))
    .filter(letter => letter in glyphs)
    .join('')
}

function typesetLine(letters: string, { glyphs, kerning }: Typeface) {
  const shapes: { x: number; outline: string }[] = []
  let width = 0
  let previous = ''
  for (const letter of letters) {
    const [advance, outline] = glyphs[letter]!
    width += kerning[previous + letter] ?? 0
    if (outline) shapes.push({ x: width, outline })
    width += advance
    previous = letter
  }
  return { width, shapes }
}

// Narrows the maximum width step by step, because long titles have too many combinations to try all.
function lineBreakOptions(letters: string, widthOf: (line: string) => number): string[][] {
  const words = letters.split(' ').filter(Boolean)
  const found: string[][] = []
  let maxWidth = Number.POSITIVE_INFINITY
  while (found.length < 12) {
    const lines: string[] = []
    for (const word of words) {
      const longer = lines.length > 0 ? `${lines.at(-1)} ${word}` : word
      if (lines.length > 0 && widthOf(longer) < maxWidth) lines[lines.length - 1] = longer
      else lines.push(word)
    }
    found.push(lines)
    maxWidth = Math.max(...lines.map(widthOf))
    if (lines.length >= words.length) return found
  }
  return found
}

/** Typesets a title as large as the box allows, as one SVG path. `height` is the actual height of the lines. */
export function typesetTitle(
  title: string,
  face: Typeface,
  box: TextBox,
  { align, verticalAlign, largest }: TextAlignment,
) {
  const lineHeight = lineHeightOf(face)
  const widthOf = (line: string) => typesetLine(line, face).width
  const options = lineBreakOptions(lettersOf(title, face), widthOf).map(lines => {
    const height = face.capHeight + (lines.length - 1) * lineHeight
    const widest = Math.max(1, ...lines.map(widthOf))
    return { lines, height, scale: Math.min(box.width / widest, box.height / height, largest / face.capHeight) }
  })
  // Another line has to enlarge the letters by more than 12 %, otherwise fewer lines are better.
  const best = options.reduce((best, next) => (next.scale > best.scale * 1.12 ? next : best))
  const height = best.height * best.scale
  const topOffset = { top: 0, middle: 0.5, bottom: 1 }[verticalAlign] * (box.height - height)

  const outline = best.lines.flatMap((line, index) => {
    const { width, shapes } = typesetLine(line, face)
    const left = align === 'left' ? 0 : (box.width / best.scale - width) / 2
    return shapes.map(({ x, outline }) => `M${Math.round(left + x)} ${Math.round(index * lineHeight)}${outline}`)
  })
  const top = box.y + topOffset
  const transform = `translate(${box.x} ${Math.round(top + face.capHeight * best.scale)})scale(${best.scale.toFixed(4)})`
  return {
    top,
    height,
    shape: (fill: string) => `<path fill="${fill}" transform="${transform}" d="${outline.join('')}"/>`,
  }
}
