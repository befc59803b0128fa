// Reads the elements of a descriptor's screen. The first key of an entry is the kind of the element, and its value the
// element's styling.
import type { ScreenElementEntry } from '../descriptor'
import { isPlainObject } from '../values'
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

/**
 * Identifies an element even if it moves on its page or the page is reloaded. The schedule is included, because a page
 * may have the same list twice at different times.
 */
export function getNestedRailIdentifier({ _id, type, content, texts, scheduler }: RailDescriptor): string {
  if (_id) return _id
  const list = content?.list
  const hours = [scheduler?.start, scheduler?.end]
  return [type, content?.type, list?.type, list?.list, texts?.placement_text, ...hours].filter(Boolean).join('-')
}

/** Gives an id to each element that would otherwise be taken for an earlier one, such as a second rail of a list. */
export function withUniqueIds(entries: ElementEntries): ElementEntries {
  const identifiers = entries.map(entry => getNestedRailIdentifier(toScreenElement(entry)?.styling ?? {}))
  const ids = numberDuplicateNames(identifiers)
  const isRepeated = (_: unknown, index: number) => ids[index] !== identifiers[index]
  if (!entries.some(isRepeated)) return entries
  return entries.map((entry, index) => {
    const [kind = '', styling] = Object.entries(entry ?? {})[0] ?? []
    if (!isRepeated(entry, index) || !isPlainObject(styling)) return entry
    return { ...entry, [kind]: { ...styling, _id: ids[index] } } as ScreenElementEntry
  })
}

/** Makes names unique: a repeated name gets a number. */
function numberDuplicateNames(names: readonly string[]): string[] {
  const counts = new Map<string, number>()
  return names.map(name => {
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    return count ? `${name}-${count}` : name
  })
}
