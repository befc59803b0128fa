// One chain of rails from the pills at the top to the last rail, across all sections.
import type { RailFocusOptions } from '../../screen/ElementRow'
import type { Section } from './librarySections'

type DrawnSection = { section: Section; railIds: readonly string[] }

/** `byRailId`: the neighbours of each rail, by "section:railId". */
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
