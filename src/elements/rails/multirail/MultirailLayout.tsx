import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { getRealHeight } from '../../../base/app/layout/sizes'
import { useRoute } from '../../../base/app/routes/page'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import type { HeroEntries, ScreenElement } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { HERO_EXPANDED_FRACTION } from '../../hero/heights'
import { PageHero } from '../../hero/PageHero'
import { useHeroVisibility } from '../../hero/useHeroVisibility'
import { isMultirailKey, resolveComponentType } from '../elements'
import { scheduledRailDataset } from '../frame/scheduledRails'
import { LinkPreview } from '../linked/LinkPreview'
import { isLinkedToHero } from '../linked/linkRails'
import { FOCUS_DEBOUNCE_MS, useLinkPreview } from '../linked/useLinkPreview'
import { rowFocusKey } from '../rowFocus'
import { Multirail, type RequestedCategory } from './Multirail'

type Props = { hero: HeroEntries; content: readonly ScreenElement[]; refreshNonce?: number }

/** Shares of the layout's height. */
const BAND_SHARE = 0.36
const HERO_FADE_SHARE = 0.35

export function MultirailLayout({ hero, content, refreshNonce }: Props) {
  const rails = useRef<HTMLDivElement>(null)
  const { heroIndex, hasHero, railsKey, heroTakesFocus, onEmptyHero } = useHeroVisibility(hero, rails)
  const requestedCategory = useRequestedCategory()
  const takesFocus = heroTakesFocus && !requestedCategory
  const { previewItem, showPreview, clearPreview } = useLinkPreview(FOCUS_DEBOUNCE_MS)
  const element = content.find(({ kind }) => isMultirailKey(kind))
  const isLinked = isTV() && element !== undefined && isLinkedToHero(element.styling)
  const bandHeight = BAND_SHARE * getRealHeight()
  // On a television page with a hero, the menus react to the offset that is reported here.
  const reportsScroll = isTV() && hasHero
  const onTileFocus = useCallback(
    (item: unknown, railStyling: RailDescriptor) => {
      if (isLinked) showPreview(item, railStyling)
      if (reportsScroll) scrollTracker.report(HERO_EXPANDED_FRACTION * getRealHeight() - (isLinked ? bandHeight : 0))
    },
    [isLinked, reportsScroll, bandHeight, showPreview],
  )
  const onHeroFocus = useCallback(() => {
    clearPreview()
    if (reportsScroll) scrollTracker.report(0)
  }, [reportsScroll, clearPreview])
  if (!element) return null

  const { kind, styling } = element
  return (
    <View
      ref={rails}
      testID="multirail_layout_view_container"
      dataSet={scheduledRailDataset(styling)}
      style={{ width: '100%', height: '100%' }}
    >
      {previewItem && <GradientOverlay type="content-section" />}
      <Multirail
        key={railsKey}
        styling={styling}
        railType={kind}
        componentType={resolveComponentType(kind)}
        refreshNonce={refreshNonce}
        hasPreferredFocus={!hasHero}
        requestedCategory={requestedCategory}
        isLinkToHeaderType={isLinked}
        bandHeight={bandHeight}
        onFocus={onTileFocus}
        ListHeaderComponent={
          hasHero && (
            <PageHero
              key={heroIndex}
              element={hero[heroIndex]}
              fadeHeight={HERO_FADE_SHARE * getRealHeight()}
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

/** The category that a genre tile has selected. */
function useRequestedCategory(): RequestedCategory | undefined {
  const params = useRoute()?.params
  const [requested, setRequested] = useState<RequestedCategory>()
  // An effect sets the state, so that the category gets the focus only after a reopened page has restored its old
  // focus.
  useLayoutEffect(() => {
    if (params?.category) setRequested(params)
  }, [params])
  return requested
}
