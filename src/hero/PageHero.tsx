// The hero that stands above a television's rails and scrolls with them.
import { useNavigationClearance } from '../app/layout/navigationClearance'
import { getRealHeight, getRealWidth } from '../app/layout/sizes'
import { GradientOverlay } from '../components/gradients/GradientOverlay'
import { View } from '../focus/primitives'
import { ScrollTarget } from '../focus/scrolling/scrollHints'
import type { ElementEntries } from '../schemas/descriptor/elements'
import { HeroSelector, type HeroSelectorProps } from './HeroSelector'
import { getHeroConfig, HERO_EXPANDED_FRACTION } from './heroHeights'
import { resolveHeroIntrinsicHeight } from './presentations'

type Props = Omit<HeroSelectorProps, 'element' | 'height'> & { hero: ElementEntries }

export function PageHero({ hero, ...focus }: Props) {
  const entries = hero.filter(Boolean)
  const { top } = useNavigationClearance()
  const height = resolveHeroIntrinsicHeight(entries[0], top) ?? getRealHeight() * HERO_EXPANDED_FRACTION
  const window = { width: getRealWidth(), height: getRealHeight() }
  return (
    <ScrollTarget scrollTarget={0}>
      <View testID="content_virtualized_view_container" style={{ width: window.width, height }}>
        <View style={{ position: 'absolute', top: 0, left: 0, width: window.width, height }}>
          {entries.map((element, at) => (
            <HeroSelector key={at} element={element} height={height} {...focus} />
          ))}
        </View>
        {!getHeroConfig(entries[0]).heroIsSingleType && (
          <View pointerEvents="none" style={{ position: 'absolute', left: 0, top: height, ...window }}>
            <GradientOverlay type="content-section" />
          </View>
        )}
      </View>
    </ScrollTarget>
  )
}
