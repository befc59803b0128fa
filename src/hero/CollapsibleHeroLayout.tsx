// A hero over content that scrolls by itself. Both slide up together when the focus goes down into the content.
import { type ReactNode, useEffect, useState } from 'react'
import { useNavigationClearance } from '../app/layout/navigationClearance'
import { heroCollapseDuration } from '../app/performance/performanceFlags'
import { scrollTracker } from '../app/routes/scrollTracker'
import { isFocusableLoaderActive } from '../components/FocusableLoader'
import { GradientOverlay } from '../components/gradients/GradientOverlay'
import { FocusGroup } from '../focus/FocusGroup'
import { View } from '../focus/primitives'
import type { ElementEntries } from '../schemas/descriptor/elements'
import { HeroSelector } from './HeroSelector'
import { HeroCollapseProvider, TopClearanceOwnedAboveProvider } from './heroCollapse'
import { getHeroHeight } from './heroHeights'

type Props = {
  hero: ElementEntries
  /** The content begins with a menu, which must not lie under the top bar. */
  contentLeadsWithMenu?: boolean
  children?: ReactNode
}

const SLIDE_MS = 300
const CONTENT_KEY = 'collapsable-hero-children'

export function CollapsibleHeroLayout({ hero, contentLeadsWithMenu = false, children }: Props) {
  const [height] = useState(() => getHeroHeight({ layout: 'collapsible' }))
  const [state, setState] = useState<'expanded' | 'collapsed'>('expanded')
  const { top } = useNavigationClearance()
  useEffect(() => scrollTracker.reset, [])

  // To the menus it is like scrolling.
  const slide = (next: typeof state) => {
    setState(next)
    scrollTracker.report(next === 'collapsed' ? height : 0)
  }
  const paddingTop = contentLeadsWithMenu ? top : 0
  const position = {
    position: 'absolute',
    width: '100%',
    transform: `translateY(${state === 'collapsed' ? -height : 0}px)`,
    transition: `transform ${heroCollapseDuration(SLIDE_MS)}ms ease-out`,
  } as const
  return (
    <View style={{ flex: 1, width: '100%', overflow: 'hidden' }}>
      <View style={{ ...position, top: 0, height, zIndex: 4 }}>
        {hero.map((element, at) => (
          <HeroSelector
            key={at}
            element={element}
            height={height}
            nextFocusDown={CONTENT_KEY}
            onFocus={() => slide('expanded')}
          />
        ))}
      </View>
      <View style={{ ...position, top: height, height: '100%', zIndex: 5 }}>
        <GradientOverlay type="content-section" />
        <FocusGroup
          focusKey={CONTENT_KEY}
          nextFocusUp={['swiper-pagination', 'carousel-paging', 'slider-hero', 'carousel-hero']}
          onFocus={() => isFocusableLoaderActive() || slide('collapsed')}
          style={{ flex: 1, paddingTop }}
        >
          <HeroCollapseProvider value={state}>
            <TopClearanceOwnedAboveProvider value={paddingTop > 0}>{children}</TopClearanceOwnedAboveProvider>
          </HeroCollapseProvider>
        </FocusGroup>
      </View>
    </View>
  )
}
