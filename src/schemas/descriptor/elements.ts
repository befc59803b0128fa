// Reads the elements of a descriptor's screen. The first key of an entry is the kind of the element, and its value the
// element's styling.
import type { ScreenElementEntry } from '../descriptor'
import type { RailDescriptor } from './rail'

/**
 * The settings of an element. They differ by kind, but those that the screen itself reads are the same in all kinds.
 */
export type ElementStyling = RailDescriptor

export type ScreenElement = { kind: string; styling: ElementStyling }

/** Descriptors may contain empty entries. */
export type ElementEntry = ScreenElementEntry | null | undefined
export type ElementEntries = readonly ElementEntry[]

export function toScreenElement(entry: ElementEntry): ScreenElement | undefined {
  const [named] = Object.entries(entry ?? {})
  return named && { kind: named[0], styling: (named[1] ?? {}) as ElementStyling }
}

export const toScreenElements = (entries: ElementEntries | undefined): ScreenElement[] =>
  (entries ?? []).flatMap(entry => toScreenElement(entry) ?? [])

/** Makes names unique: a repeated name gets a number. */
export function numberDuplicateNames(names: readonly string[]): string[] {
  const counts = new Map<string, number>()
  return names.map(name => {
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    return count ? `${name}-${count}` : name
  })
}
