/**
 * Reads the red, green and blue channels out of a colour and writes them with the given alpha. An
 * alpha already in the colour is dropped, and an unreadable colour gives full transparency.
 */
const TRANSPARENT = 'rgba(0, 0, 0, 0)'

// The colour with another alpha value, for the notations that themes use: "#abc", "#aabbcc" and "rgb(...)".
export function withAlpha(color: string | null | undefined, alpha: number): string {
  const channels = channelsOf(color?.trim() ?? '')
  return channels ? `rgba(${[...channels, alpha].join(', ')})` : TRANSPARENT
}

export function channelsOf(color: string): number[] | undefined {
  const digits = /^#([0-9a-f]{3,8})$/i.exec(color)?.[1]
  if (digits) {
    if (digits.length === 5) return undefined
    // Three or four digits are doubled, so "#abc" gives aa, bb, cc and thus 170, 187, 204; longer
    // ones are cut in twos.
    const pairs = digits.length < 5 ? [...digits].slice(0, 3).map(digit => digit + digit) : digits.match(/../g)!
    return pairs.slice(0, 3).map(pair => Number.parseInt(pair, 16))
  }
  const channels = /^rgba?\((.*)\)$/i
    .exec(color)?.[1]
    ?.split(',')
    .slice(0, 3)
    .map(part => Number.parseInt(part, 10))
  return channels?.length === 3 && !channels.some(Number.isNaN) ? channels : undefined
}
