import { useCallback, useMemo, useState } from 'react'
import { useStickyPerfFlags } from '../../base/app/performance/performanceFlags'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { RailTypesToFilter, resolveComponentType } from '../../elements/rails/elements'
import { useFilter } from '../../elements/rails/items/useFilter'
import { isRailSupported } from '../../elements/rails/Rail'
import { limitRailsForTier } from '../../elements/screen/railLimit'
import { useScreenRefreshNonce } from '../../elements/screen/useScreenRefreshNonce'
import type { Section, SectionGroup } from './sections'

export type LibraryRail = {
  /** Section and content type, such as "favorites:Movies". */
  id: string
  section: Section
  styling: RailDescriptor
  railType: string
  componentType: string | undefined
}

export function useLibraryRails(groups: readonly SectionGroup[]) {
  const elements = useMemo(() => groups.flatMap(group => group.elements).filter(isSupported), [groups])
  // The lists are read again when the viewer returns from another page.
  const { filteredElements, hasResolved } = useFilter(elements, '', useScreenRefreshNonce(true))
  const { railLimitPct } = useStickyPerfFlags()
  const allRails = useMemo(
    () =>
      groups.flatMap(({ section }) =>
        limitRailsForTier(
          filteredElements.filter(({ styling }) => styling._id?.startsWith(`${section}-`)),
          railLimitPct,
        ).map(element => railOf(element, section)),
      ),
    [filteredElements, groups, railLimitPct],
  )
  // Rails that show nothing at the moment.
  const [emptyIds, setEmptyIds] = useState<readonly string[]>([])
  const onDataChange = useCallback((id: string, hasContent: boolean) => {
    setEmptyIds(before => {
      if (before.includes(id) !== hasContent) return before
      return hasContent ? before.filter(one => one !== id) : [...before, id]
    })
  }, [])
  const visibleRails = useMemo(() => allRails.filter(({ id }) => !emptyIds.includes(id)), [allRails, emptyIds])
  return { allRails, visibleRails, onDataChange, isEmpty: hasResolved && visibleRails.length === 0 }
}

const railTypeOf = (kind: string) => RailTypesToFilter[kind] ?? 'Widescreen'

const isSupported = ({ kind, styling }: ScreenElement) => isRailSupported(railTypeOf(kind), styling)

function railOf({ kind, styling }: ScreenElement, section: Section): LibraryRail {
  const id = `${section}:${styling.content?.list?.type}`
  const railType = railTypeOf(kind)
  return { id, section, styling, railType, componentType: resolveComponentType(kind) }
}
