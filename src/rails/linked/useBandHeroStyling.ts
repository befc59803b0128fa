import { findScreen, useCurrentScreenType } from '../../app/routes/currentScreen'
import { useAppStore } from '../../app/stores/appStore'
import { toScreenElements } from '../../schemas/descriptor/elements'
import type { RowStyling } from '../../tiles/meta/rowProps'
import { isMultirailKey } from '../railElements'

/** Whether the band shows live status and progress depends on the screen's hero, or without one on its multirail. */
export function useBandHeroStyling(): RowStyling | undefined {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => {
    const { hero, content } = findScreen(application, type) ?? {}
    const element = toScreenElements(hero)[0] ?? toScreenElements(content).find(({ kind }) => isMultirailKey(kind))
    return element?.styling
  })
}
