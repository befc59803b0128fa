// One chain of rails from the pills at the top to the last rail, across all sections.
import type { FocusKeys } from '../../focus/nodes'
import type { Section } from './librarySections'

/** Focus keys and neighbours of rails, by "section:railId". */
export type RailFocusOptions = Readonly<
  Record<string, { focusKey: string; nextFocusUp?: FocusKeys; nextFocusDown?: FocusKeys }>
>

type DrawnSection = { section: Section; railIds: readonly string[] }

type RailFocusMap = { firstRailFocusKey: string | undefined; byRailId: RailFocusOptions }

export function buildLibraryRailFocusMap(sections: readonly DrawnSection[], keyAbove: string): RailFocusMap {
  const rails = sections.flatMap(({ section, railIds }) =>
    railIds.map(id => ({ name: `${section}:${id}`, focusKey: `library-${section}-${id}` })),
  )
  const byRailId = rails.map(({ name, focusKey }, at) => [
    name,
    { focusKey, nextFocusUp: rails[at - 1]?.focusKey ?? keyAbove, nextFocusDown: rails[at + 1]?.focusKey },
  ])
  return { firstRailFocusKey: rails[0]?.focusKey, byRailId: Object.fromEntries(byRailId) }
}
