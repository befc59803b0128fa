// The elements of a screen: each entry of its lists names one by its first key, and carries the element's record.
import type { ScreenElementEntry } from '../descriptor'
import type { RailDescriptor } from './rail'

/** The record of an element. Kinds differ, but what the screen itself reads has the same place in all of them. */
export type ElementStyling = RailDescriptor

export type ScreenElement = { kind: string; styling: ElementStyling }

/** A descriptor may hold empty entries. */
export type ElementEntry = ScreenElementEntry | null | undefined
export type ElementEntries = readonly ElementEntry[]

export function toScreenElement(entry: ElementEntry): ScreenElement | undefined {
  const [named] = Object.entries(entry ?? {})
  return named && { kind: named[0], styling: (named[1] ?? {}) as ElementStyling }
}

export const toScreenElements = (entries: ElementEntries | undefined): ScreenElement[] =>
  (entries ?? []).flatMap(entry => toScreenElement(entry) ?? [])

/** What bears the name of an earlier one gets a number. */
export function numberDuplicateNames(names: readonly string[]): string[] {
  const counts = new Map<string, number>()
  return names.map(name => {
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    return count ? `${name}-${count}` : name
  })
}
