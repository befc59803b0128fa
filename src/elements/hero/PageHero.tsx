// The hero above a list of rails, which scrolls with them.
import { memo } from '../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getRealHeight, getRealWidth, isPortraitLayout } from '../../base/app/layout/sizes'
import { GradientOverlay } from '../../kit/components/gradients/GradientOverlay'
import { View } from '../../kit/focus/primitives'
import { ScrollTarget } from '../../kit/focus/scrolling/scrollHints'
import { HeroSelector, type HeroSelectorProps } from './HeroSelector'
import { getHeroConfig, HERO_EXPANDED_FRACTION } from './heights'
import { resolveHeroIntrinsicHeight } from './presentations'

type Props = Omit<HeroSelectorProps, 'height'> & {
  /** Height of the gradient below the hero, if it has one. */
  fadeHeight?: number
}

export const PageHero = memo(function PageHero({ fadeHeight = getRealHeight(), ...hero }: Props) {
  const { top } = useNavigationClearance()
  const isPortrait = isPortraitLayout()
  const intrinsicHeight = isPortrait ? undefined : resolveHeroIntrinsicHeight(hero.element, top)
  const height = intrinsicHeight ?? getRealHeight() * HERO_EXPANDED_FRACTION
  const width = getRealWidth()
  return (
    <ScrollTarget scrollTarget={0}>
      <View testID="content_virtualized_view_container" style={{ width, height }}>
        <View style={{ position: 'absolute', top: 0, left: 0, width, height }}>
          <HeroSelector height={height} {...hero} />
        </View>
        {(isPortrait || !getHeroConfig(hero.element).heroIsSingleType) && (
          <View pointerEvents="none" style={{ position: 'absolute', left: 0, top: height, width, height: fadeHeight }}>
            <GradientOverlay type="content-section" />
          </View>
        )}
      </View>
    </ScrollTarget>
  )
})
