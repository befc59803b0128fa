// Sets titles in outlines of free fonts, so that a picture needs no font to be loaded.
export type Typeface = {
  capHeight: number
  /** By pairs of characters, in units of the font as everything here. */
  kerning: Record<string, number>
  /** Advance and outline of each character. */
  glyphs: Record<string, [advance: number, outline: string]>
}

export type TextBox = { x: number; y: number; width: number; height: number }
export type TextAlignment = { align: 'left' | 'centre'; stand: 'top' | 'middle' | 'bottom'; largest: number }

// Capitals alone need no room for what hangs below the line.
const lineHeightOf = ({ capHeight, glyphs }: Typeface) => capHeight * ('a' in glyphs ? 1.42 : 1.22)

// Characters without an outline are drawn without their accent, or left out.
function lettersOf(text: string, { glyphs }: Typeface): string {
  const cased = 'a' in glyphs ? text : text.toUpperCase()
  return [...cased]
    .map(letter => (letter in glyphs ? letter : (letter.normalize('NFD')[0] ?? '')))
    .filter(letter => letter in glyphs)
    .join('')
}

function setLine(letters: string, { glyphs, kerning }: Typeface) {
  const shapes: { x: number; outline: string }[] = []
  let width = 0
  let before = ''
  for (const letter of letters) {
    const [advance, outline] = glyphs[letter]!
    width += kerning[before + letter] ?? 0
    if (outline) shapes.push({ x: width, outline })
    width += advance
    before = letter
  }
  return { width, shapes }
}

// All ways to break a title would be too many for long ones: for each number of lines, the one with the shortest
// widest line is found by narrowing the measure.
function breakings(letters: string, widthOf: (line: string) => number): string[][] {
  const words = letters.split(' ').filter(Boolean)
  const found: string[][] = []
  let measure = Number.POSITIVE_INFINITY
  while (found.length < 12) {
    const lines: string[] = []
    for (const word of words) {
      const longer = lines.length > 0 ? `${lines.at(-1)} ${word}` : word
      if (lines.length > 0 && widthOf(longer) < measure) lines[lines.length - 1] = longer
      else lines.push(word)
    }
    found.push(lines)
    measure = Math.max(...lines.map(widthOf))
    if (lines.length >= words.length) return found
  }
  return found
}

/** The title as large as the box allows, in one path. `height` is what the lines really take. */
export function typesetTitle(title: string, face: Typeface, box: TextBox, { align, stand, largest }: TextAlignment) {
  const lineHeight = lineHeightOf(face)
  const widthOf = (line: string) => setLine(line, face).width
  const settings = breakings(lettersOf(title, face), widthOf).map(lines => {
    const height = face.capHeight + (lines.length - 1) * lineHeight
    const widest = Math.max(1, ...lines.map(widthOf))
    return { lines, height, scale: Math.min(box.width / widest, box.height / height, largest / face.capHeight) }
  })
  // Fewer lines win where another line would hardly make the letters larger.
  const best = settings.reduce((best, next) => (next.scale > best.scale * 1.12 ? next : best))
  const height = best.height * best.scale
  const room = { top: 0, middle: 0.5, bottom: 1 }[stand] * (box.height - height)

  const outline = best.lines.flatMap((line, index) => {
    const { width, shapes } = setLine(line, face)
    const left = align === 'left' ? 0 : (box.width / best.scale - width) / 2
    return shapes.map(({ x, outline }) => `M${Math.round(left + x)} ${Math.round(index * lineHeight)}${outline}`)
  })
  const top = box.y + room
  const place = `translate(${box.x} ${Math.round(top + face.capHeight * best.scale)})scale(${best.scale.toFixed(4)})`
  return { top, height, shape: (fill: string) => `<path fill="${fill}" transform="${place}" d="${outline.join('')}"/>` }
}
