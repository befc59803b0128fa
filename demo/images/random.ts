// Random numbers with a text as their seed, so that a title keeps its image.

export type Random = {
  /** An integer between the two bounds, which are included. */
  between: (from: number, to: number) => number
  pick: <T>(choices: readonly T[]) => T
  /** True with the probability `share`. */
  chance: (share: number) => boolean
}

export function seededRandom(text: string): Random {
  let state = 0x811c9dc5
  for (const char of text) state = Math.imul(state ^ char.codePointAt(0)!, 0x01000193)
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  const between = (from: number, to: number) => from + Math.floor(next() * (to - from + 1))
  return { between, pick: choices => choices[between(0, choices.length - 1)]!, chance: share => next() < share }
}
