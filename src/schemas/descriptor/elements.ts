// The elements of a screen: each entry of its lists names one by its first key, and carries the element's record.
import type { ScreenElementEntry } from '../descriptor'
import type { RailDescriptor } from './rail'

/** The record of an element. Kinds differ, but what the screen itself reads has the same place in all of them. */
export type ElementStyling = RailDescriptor

export type ScreenElement = { kind: string; styling: ElementStyling }

/** A descriptor may hold empty entries. */
export type ElementEntry = ScreenElementEntry | null | undefined
export type ElementEntries = readonly ElementEntry[]

export function elementOf(entry: ElementEntry): ScreenElement | undefined {
  const [named] = Object.entries(entry ?? {})
  return named && { kind: named[0], styling: (named[1] ?? {}) as ElementStyling }
}

export const elementsOf = (entries: ElementEntries | undefined): ScreenElement[] =>
  (entries ?? []).flatMap(entry => elementOf(entry) ?? [])

/** Keys that stay with their elements when others come or go. */
export function elementKeys(elements: readonly ScreenElement[]): string[] {
  const counts = new Map<string, number>()
  return elements.map(({ kind, styling }) => {
    const name = `${kind}-${styling._id ?? ''}`
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    return count ? `${name}-${count}` : name
  })
}
