// Shades and translucent forms of the operator's colours.

/** The channels of "abc", "aabbcc" or "aabbccdd", 0 to 255 each. */
function channelsOf(digits: string): number[] | undefined {
  const long = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits
  if (!/^([0-9a-f]{6}|[0-9a-f]{8})$/i.test(long)) return undefined
  return long.match(/../g)!.map(pair => Number.parseInt(pair, 16))
}

const withoutHash = (color: string) => color.replace(/^#/, '')

/** The colour with an amount added to each channel. What isn't a hexadecimal colour stays as it is. */
export function colorShade(color: string, amount: number): string {
  const channels = channelsOf(withoutHash(color))?.slice(0, 3)
  if (!channels) return color
  const shaded = channels.map(channel => Math.min(255, Math.max(0, channel + amount)))
  return `#${shaded.map(channel => channel.toString(16).padStart(2, '0')).join('')}`
}

/** Black when the colour isn't a hexadecimal one. */
export function hexToRgba(color: string | null | undefined, alpha: number): string {
  const [red, green, blue] = channelsOf(withoutHash(color ?? '')) ?? [0, 0, 0]
  return `rgba(${red}, ${green}, ${blue}, ${alpha})`
}

type Color = { channels: number[]; alpha: number }

export function parseColor(text: string | undefined): Color | undefined {
  const color = text?.trim() ?? ''
  if (color.startsWith('#')) {
    const channels = channelsOf(color.slice(1))
    return channels && { channels: channels.slice(0, 3), alpha: (channels[3] ?? 255) / 255 }
  }
  const numbers = /^rgba?\(([\d.,\s]+)\)$/i.exec(color)?.[1]?.split(',').map(Number.parseFloat)
  if (!numbers || numbers.length < 3 || numbers.length > 4 || numbers.some(Number.isNaN)) return undefined
  return { channels: numbers.slice(0, 3), alpha: numbers[3] ?? 1 }
}

const plain = (color: string) => color.trim().toLowerCase()

function isSameColor(one: string, other: string): boolean {
  const [a, b] = [parseColor(one), parseColor(other)]
  return a && b ? `${a.channels},${a.alpha}` === `${b.channels},${b.alpha}` : plain(one) === plain(other)
}

export const isVisible = (color: string) => plain(color) !== 'transparent' && parseColor(color)?.alpha !== 0

/** False for what is neither a hexadecimal nor an rgb colour. */
export function isDark(color: string | undefined): boolean {
  const [red = 255, green = 255, blue = 255] = parseColor(color)?.channels ?? []
  return 0.299 * red + 0.587 * green + 0.114 * blue < 128
}

/** The colour of a progress fill on a button, chosen so that it stands out from the button's background. */
export function resolveProgressFillColor(fill?: string, background?: string, alternate?: string, text?: string) {
  if (!fill || !background || !isSameColor(fill, background)) return fill
  if (alternate && isVisible(alternate) && !isSameColor(alternate, background)) return alternate
  const { channels } = parseColor(text) ?? { channels: [255, 255, 255] }
  return `rgba(${channels.join(', ')}, 0.5)`
}
