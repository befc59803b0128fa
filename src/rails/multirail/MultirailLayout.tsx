// A page whose rails are the categories of a type, below its hero. On a television a band can show the focused item.
import { useLayoutEffect, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { getRealHeight } from '../../app/layout/sizes'
import { useRoute } from '../../app/routes/page'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { useIsLoaderFocused } from '../../components/FocusableLoader'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { View } from '../../focus/primitives'
import { HERO_EXPANDED_FRACTION } from '../../hero/heroHeights'
import { PageHero } from '../../hero/PageHero'
import { useHasHero } from '../../hero/useHasHero'
import { type ElementEntries, toScreenElements } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { scheduledRailDataset } from '../frame/scheduledRails'
import { LinkPreview } from '../linked/LinkPreview'
import { isLinkedToHero } from '../linked/linkRails'
import { FOCUS_DEBOUNCE_MS, useLinkPreview } from '../linked/useLinkPreview'
import { isMultirailKey, resolveComponentType } from '../railElements'
import { rowFocusKey } from '../rowFocus'
import { Multirail, type RequestedCategory } from './Multirail'

type Props = { hero: ElementEntries; content: ElementEntries; refreshNonce?: number }

/** Shares of the window's height. */
const BAND = 0.36
const HERO_FADE = 0.35

export function MultirailLayout({ hero, content, refreshNonce }: Props) {
  const { heroAt, hasHero, hasStoodAlone, onEmptyHero } = useHasHero(hero)
  const wantedRow = useWantedRow()
  // A hero that answers late leaves the focus with a viewer who has gone to the menu meanwhile.
  const takesFocus = (useIsLoaderFocused() || !isTV()) && !wantedRow
  const { previewItem, showPreview, clearPreview } = useLinkPreview(FOCUS_DEBOUNCE_MS)
  const element = toScreenElements(content).find(({ kind }) => isMultirailKey(kind))
  if (!element) return null

  const { kind, styling } = element
  const isLinked = isTV() && isLinkedToHero(styling)
  const bandHeight = BAND * getRealHeight()
  // Off the television the menus follow the scrolling itself.
  const reportScroll = (offset: number) => isTV() && hasHero && scrollTracker.report(offset)
  const onTileFocus = (item: unknown, railStyling: RailDescriptor) => {
    if (isLinked) showPreview(item, railStyling)
    reportScroll(HERO_EXPANDED_FRACTION * getRealHeight() - (isLinked ? bandHeight : 0))
  }
  const onHeroFocus = () => {
    clearPreview()
    reportScroll(0)
  }
  return (
    <View
      testID="multirail_layout_view_container"
      dataSet={scheduledRailDataset(styling)}
      style={{ width: '100%', height: '100%' }}
    >
      {previewItem && <GradientOverlay type="content-section" />}
      <Multirail
        key={hasStoodAlone ? 'alone' : 'under a hero'}
        styling={styling}
        railType={kind}
        componentType={resolveComponentType(kind)}
        refreshNonce={refreshNonce}
        hasPreferredFocus={!hasHero}
        wantedRow={wantedRow}
        isLinkToHeaderType={isLinked}
        bandHeight={bandHeight}
        extraData={takesFocus}
        onFocus={onTileFocus}
        ListHeaderComponent={
          hasHero && (
            <PageHero
              key={heroAt}
              element={hero[heroAt]}
              fadeHeight={HERO_FADE * getRealHeight()}
              focusKey="hero-focus-group"
              hasPreferredFocus={takesFocus}
              nextFocusUp="top-menu"
              nextFocusDown={rowFocusKey(0)}
              onFocus={onHeroFocus}
              onEmpty={onEmptyHero}
            />
          )
        }
      />
      {isLinked && (
        <LinkPreview previewItem={previewItem} height={bandHeight} showBridge={false} testID="multirail_layout_band" />
      )}
    </View>
  )
}

/** The category that a genre tile has chosen. Each choice comes with parameters of its own. */
function useWantedRow(): RequestedCategory | undefined {
  const params = useRoute()?.params
  const [wanted, setWanted] = useState<RequestedCategory>()
  // A page that is open already gets its old focus back first.
  useLayoutEffect(() => {
    if (params?.category) setWanted(params)
  }, [params])
  return wanted
}
