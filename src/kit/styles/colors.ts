/** `channels`: red, green and blue, 0 to 255 each. */
type Color = { channels: number[]; alpha: number }

/** Reads "#abc", "#abcd", "#aabbcc", "#aabbccdd" and "rgb(...)" with or without alpha. */
export function parseColor(text: string | null | undefined): Color | undefined {
  const color = text?.trim() ?? ''
  const digits = /^#([0-9a-f]{3,4}|[0-9a-f]{6}|[0-9a-f]{8})$/i.exec(color)?.[1]
  if (digits) {
    const pairs = digits.length < 5 ? [...digits].map(digit => digit + digit) : digits.match(/../g)!
    const values = pairs.map(pair => Number.parseInt(pair, 16))
    return { channels: values.slice(0, 3), alpha: (values[3] ?? 255) / 255 }
  }
  const numbers = /^rgba?\((.*)\)$/i.exec(color)?.[1]?.split(',').map(Number.parseFloat)
  if (!numbers || numbers.length < 3 || numbers.length > 4 || numbers.some(Number.isNaN)) return undefined
  return { channels: numbers.slice(0, 3).map(Math.trunc), alpha: numbers[3] ?? 1 }
}

/** The colour halfway between both, or the first colour if one of them can't be parsed. */
export function mixColors(one: string, other: string): string {
  const [a, b] = [parseColor(one), parseColor(other)]
  if (!a || !b) return one
  const channels = a.channels.map((channel, index) => (channel + b.channels[index]!) / 2)
  return `rgba(${channels.join(', ')}, ${(a.alpha + b.alpha) / 2})`
}

/** The colour with another alpha value; transparent if the colour can't be parsed. */
export function withAlpha(color: string | null | undefined, alpha: number): string {
  const channels = parseColor(color)?.channels
  return channels ? `rgba(${[...channels, alpha].join(', ')})` : 'rgba(0, 0, 0, 0)'
}

// The "#" may be missing.
const hexChannels = (color: string) => parseColor(`#${color.replace(/^#/, '')}`)?.channels

/** Adds an amount to red, green and blue, and drops alpha. Colours that aren't hexadecimal are returned as they are. */
export function colorShade(color: string, amount: number): string {
  const channels = hexChannels(color)
  if (!channels) return color
  const shaded = channels.map(channel => Math.min(255, Math.max(0, channel + amount)))
  return `#${shaded.map(channel => channel.toString(16).padStart(2, '0')).join('')}`
}

/** Returns black if the colour isn't hexadecimal. */
export function hexToRgba(color: string | null | undefined, alpha: number): string {
  const [red, green, blue] = hexChannels(color ?? '') ?? [0, 0, 0]
  return `rgba(${red}, ${green}, ${blue}, ${alpha})`
}

const plain = (color: string) => color.trim().toLowerCase()

function isSameColor(one: string, other: string): boolean {
  const [a, b] = [parseColor(one), parseColor(other)]
  return a && b ? `${a.channels},${a.alpha}` === `${b.channels},${b.alpha}` : plain(one) === plain(other)
}

export const isVisibleColor = (color: string | undefined): color is string =>
  Boolean(color) && plain(color!) !== 'transparent' && parseColor(color)?.alpha !== 0

/** Whether a background of this colour hides at least half of what is behind it. */
export const isMostlyOpaque = (color: string | undefined): color is string =>
  isVisibleColor(color) && (parseColor(color)?.alpha ?? 1) >= 0.5

/** Whether the colour is dark; false for anything but a hexadecimal or rgb colour. */
export function isDark(color: string | undefined): boolean {
  const [red = 255, green = 255, blue = 255] = parseColor(color)?.channels ?? []
  return 0.299 * red + 0.587 * green + 0.114 * blue < 128
}

/** Replaces the fill colour if it is the same as the button's background. */
export function resolveProgressFillColor(fill?: string, background?: string, alternate?: string, text?: string) {
  if (!fill || !background || !isSameColor(fill, background)) return fill
  if (alternate && isVisibleColor(alternate) && !isSameColor(alternate, background)) return alternate
  const { channels } = parseColor(text) ?? { channels: [255, 255, 255] }
  return `rgba(${channels.join(', ')}, 0.5)`
}
