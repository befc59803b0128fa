// A hero's first item with one button. It stands in for the presentations that a descriptor can name.
import { memo, useEffect, useState } from 'react'
import { getContentAdapter } from '../app/items/contentAdapters'
import { getContentLeftOffset } from '../app/layout/contentInsets'
import { getRealWidth, s } from '../app/layout/sizes'
import { useResolvedScreenName } from '../app/routes/currentScreen'
import { HeroButton } from '../components/buttons/HeroButton'
import { GradientOverlay } from '../components/gradients/GradientOverlay'
import type { ListedItem } from '../content/catalogue/contentLists'
import { FocusGroup } from '../focus/FocusGroup'
import type { FocusKeys } from '../focus/nodes'
import { View } from '../focus/primitives'
import { type ElementEntry, elementOf } from '../schemas/descriptor/elements'
import { HeroBackdrop } from './HeroBackdrop'
import { HeroTexts } from './HeroTexts'
import { getHeroData } from './heroData'

export type HeroSelectorProps = {
  element: ElementEntry
  height: number
  /** How far the rails reach up into it. */
  coveredHeight?: number
  /** Takes the focus for itself once this is true. */
  hasPreferredFocus?: boolean
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  onFocus?: () => void
}

/** Below the button. */
const BOTTOM_SPACE = 60

export const HeroSelector = memo(function HeroSelector(props: HeroSelectorProps) {
  const { element, height, coveredHeight = 0, hasPreferredFocus = true, onFocus, ...next } = props
  const styling = elementOf(element)?.styling
  const [item, setItem] = useState<ListedItem>()
  useEffect(() => {
    let isCurrent = true
    if (styling) getHeroData(styling).then(([first]) => isCurrent && setItem(first))
    return () => {
      isCurrent = false
    }
  }, [styling])
  const left = getContentLeftOffset(useResolvedScreenName())

  if (!styling) return null
  return (
    <View testID="hero" style={{ width: '100%', height, justifyContent: 'flex-end', paddingLeft: left }}>
      {item && <HeroBackdrop item={item} width={getRealWidth()} height={height} gradient="hero-slider" />}
      {/* Under other heroes the page draws it. */}
      {element?.singles && <GradientOverlay type="content-section" style={{ top: height, height }} />}
      <View style={{ maxWidth: s(416), paddingRight: s(16) }}>
        {item && <HeroTexts item={item} texts={styling.texts} />}
      </View>
      <FocusGroup
        focusKey="carousel-hero"
        nextFocusLeft="side-menu"
        {...next}
        onFocus={onFocus}
        style={{ flexDirection: 'row', marginTop: s(16), marginBottom: s(BOTTOM_SPACE) + coveredHeight }}
      >
        <HeroButton
          testID="hero"
          variant="primary"
          showPlayIcon
          text="watch_now"
          styling={styling}
          focusOptions={{ focusKey: 'btn-main' }}
          hasPreferredFocus={hasPreferredFocus}
          onPress={() => item && getContentAdapter(item._contentType).getDetailsScreen(item as never, styling as never)}
        />
      </FocusGroup>
    </View>
  )
})
