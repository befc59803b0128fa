import { findScreen, useCurrentScreenType } from '../../../base/app/routes/currentScreen'
import { useAppStore } from '../../../base/app/stores/appStore'
import { toScreenElements } from '../../../base/schemas/descriptor/elements'
import type { RowStyling } from '../../tiles/meta/rowProps'
import { isMultirailKey } from '../elements'

/**
 * The styling that decides whether the link preview shows live status and progress: that of the screen's hero, or
 * without one that of its multirail.
 */
export function useBandHeroStyling(): RowStyling | undefined {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => {
    const { hero, content } = findScreen(application, type) ?? {}
    const element = toScreenElements(hero)[0] ?? toScreenElements(content).find(({ kind }) => isMultirailKey(kind))
    return element?.styling
  })
}
