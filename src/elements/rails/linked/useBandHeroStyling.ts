import { findScreen, useCurrentScreenType } from '../../../base/app/routes/currentScreen'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { RowStyling } from '../../tiles/meta/rowProps'
import { isMultirailKey } from '../elements'

/** The styling for the link preview: that of the screen's first hero, or without one that of its multirail. */
export function useBandHeroStyling(): RowStyling | undefined {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => {
    const { hero, content } = findScreen(application, type) ?? {}
    const [heroStyling] = Object.values(hero?.[0] ?? {}) as RowStyling[]
    return heroStyling ?? content?.find(({ kind }) => isMultirailKey(kind))?.styling
  })
}
