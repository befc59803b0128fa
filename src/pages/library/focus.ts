// Defines where the up and down keys lead from the rails of the library.
import type { FocusKeys } from '../../kit/focus/nodes'
import type { Section } from './sections'

/** Focus keys and neighbours of rails, by "section:railId". */
export type RailFocusOptions = Readonly<
  Record<string, { focusKey: string; nextFocusUp?: FocusKeys; nextFocusDown?: FocusKeys }>
>

type VisibleSection = { section: Section; railIds: readonly string[] }

type RailFocusMap = { firstRailFocusKey: string | undefined; byRailId: RailFocusOptions }

export function buildLibraryRailFocusMap(sections: readonly VisibleSection[], keyAbove: string): RailFocusMap {
  const rails = sections.flatMap(({ section, railIds }) =>
    railIds.map(id => ({ name: `${section}:${id}`, focusKey: `library-${section}-${id}` })),
  )
  const byRailId = rails.map(({ name, focusKey }, index) => [
    name,
    { focusKey, nextFocusUp: rails[index - 1]?.focusKey ?? keyAbove, nextFocusDown: rails[index + 1]?.focusKey },
  ])
  return { firstRailFocusKey: rails[0]?.focusKey, byRailId: Object.fromEntries(byRailId) }
}
