// Which rails the library draws: those of each section that hold something.
import { useCallback, useMemo, useState } from 'react'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { useFilter } from '../../rails/items/useFilter'
import { isRailSupported } from '../../rails/Rail'
import { RailTypesToFilter, resolveComponentType } from '../../rails/railElements'
import { type ElementEntry, toScreenElement } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { limitRailsForTier } from '../../screen/railLimit'
import { useScreenRefreshNonce } from '../../screen/useScreenRefreshNonce'
import type { Section, SectionGroup } from './librarySections'

export type LibraryRail = {
  /** Its section and its type. */
  id: string
  section: Section
  styling: RailDescriptor
  railType: string
  componentType: string | undefined
}

export function useLibraryRails(groups: readonly SectionGroup[]) {
  const elements = useMemo(() => groups.flatMap(group => group.elements).filter(isDrawnHere), [groups])
  // Other pages change the lists.
  const { filteredElements, hasResolved } = useFilter(elements, '', useScreenRefreshNonce(true))
  const { railLimitPct } = useStickyPerfFlags()
  const all = useMemo(
    () =>
      groups.flatMap(({ section }) =>
        limitRailsForTier(
          filteredElements.filter(entry => toScreenElement(entry)?.styling._id?.startsWith(`${section}-`)),
          railLimitPct,
        ).map(entry => railOf(entry, section)),
      ),
    [filteredElements, groups, railLimitPct],
  )
  // A rail whose last item has gone takes no room, and comes back with the next one.
  const [emptied, setEmptied] = useState<readonly string[]>([])
  const onDataChange = useCallback((id: string, hasContent: boolean) => {
    setEmptied(before => {
      if (before.includes(id) !== hasContent) return before
      return hasContent ? before.filter(one => one !== id) : [...before, id]
    })
  }, [])
  const drawn = useMemo(() => all.filter(({ id }) => !emptied.includes(id)), [all, emptied])
  return { all, drawn, onDataChange, isEmpty: hasResolved && drawn.length === 0 }
}

const railTypeOf = (kind: string) => RailTypesToFilter[kind] ?? 'Widescreen'

/** Reels are for phones: elsewhere the arrows would look for their rail in vain. */
function isDrawnHere(entry: ElementEntry): boolean {
  const { kind, styling } = toScreenElement(entry)!
  return isRailSupported(railTypeOf(kind), styling)
}

function railOf(entry: ElementEntry, section: Section): LibraryRail {
  const { kind, styling } = toScreenElement(entry)!
  const id = `${section}:${styling.content?.list?.type}`
  const railType = railTypeOf(kind)
  return { id, section, styling, railType, componentType: resolveComponentType(kind) }
}
