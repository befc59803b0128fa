// The elements of a screen's content, as the application uses them.
import { isPlainObject } from '../values'
import type { ScreenElementEntry } from './entries'
import type { RailDescriptor } from './rail'

/** The settings of an element, which differ by its kind. */
export type ElementStyling = RailDescriptor

/** `kind` is the element's key in the operator's descriptor, such as "square_rails". */
export type ScreenElement = { kind: string; styling: ElementStyling }

/** An entry of a screen's hero list. */
export type HeroEntry = ScreenElementEntry | null | undefined
export type HeroEntries = readonly HeroEntry[]

/** Converts the entries of a received descriptor, whose first key is the kind of the element. */
export const toScreenElements = (entries: readonly object[]): ScreenElement[] =>
  withUniqueIds(
    entries.flatMap(entry => {
      if ('styling' in entry) return entry as ScreenElement
      const [kind, styling] = Object.entries(entry)[0] ?? []
      return kind && isPlainObject(styling) ? { kind, styling } : []
    }),
  )

/** The settings of the first element of one of these kinds. */
export const findStyling = <Kind extends keyof ScreenElementEntry>(
  elements: readonly ScreenElement[] | undefined,
  ...kinds: Kind[]
) => elements?.find(({ kind }) => kinds.includes(kind as Kind))?.styling as ScreenElementEntry[Kind]

/** Identifies an element on its page, even after a reload. */
export function getNestedRailIdentifier({ _id, type, content, texts, scheduler }: RailDescriptor): string {
  if (_id) return _id
  const list = content?.list
  const hours = [scheduler?.start, scheduler?.end]
  return [type, content?.type, list?.type, list?.list, texts?.placement_text, ...hours].filter(Boolean).join('-')
}

/** Gives an id to each element that would otherwise be taken for an earlier one, such as a second rail of a list. */
function withUniqueIds(elements: ScreenElement[]): ScreenElement[] {
  const counts = new Map<string, number>()
  return elements.map(element => {
    const identifier = getNestedRailIdentifier(element.styling)
    const count = counts.get(identifier) ?? 0
    counts.set(identifier, count + 1)
    return count ? { ...element, styling: { ...element.styling, _id: `${identifier}-${count}` } } : element
  })
}
