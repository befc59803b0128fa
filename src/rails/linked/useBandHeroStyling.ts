import { findScreen, useCurrentScreenType } from '../../app/routes/currentScreen'
import { useAppStore } from '../../app/stores/appStore'
import { toScreenElements } from '../../schemas/descriptor/elements'
import type { RowStyling } from '../../tiles/meta/rowProps'
import { isMultirailKey } from '../railElements'

/** The band shows live status and progress as the screen's hero would, or else as its rails of categories do. */
export function useBandHeroStyling(): RowStyling | undefined {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => {
    const { hero, content } = findScreen(application, type) ?? {}
    const element = toScreenElements(hero)[0] ?? toScreenElements(content).find(({ kind }) => isMultirailKey(kind))
    return element?.styling
  })
}
