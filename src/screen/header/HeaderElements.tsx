// The small elements above a screen's hero and content, one after another. Placing them is the caller's business.
import { type ComponentType, Suspense } from 'react'
import { isPhone, isTV } from '../../app/device/platform'
import { getContentInset } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { NAVIGATOR_TYPE } from '../../app/routes/navigatorTypes'
import { useAuthStore } from '../../app/stores/authStore'
import { useNavigationStore } from '../../app/stores/navigationStore'
import { PromotionsAds, PromotionsMessages, PromotionsOta } from '../../commerce/promotions/lazyPromotions'
import { useIsLoaderFocused } from '../../components/FocusableLoader'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { FocusPressable } from '../../focus/FocusPressable'
import { useHeroCollapse } from '../../hero/heroCollapse'
import { isReviewAccount } from '../../menus/service/availability'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import type { HeaderDescriptor } from '../../schemas/descriptor/header'
import { getMenuItemDesignHeight, NAVIGATION_MENU_TOP_GAP } from '../categories/menuMeasures'
import { type HeaderKind, headerKindOf } from './headerKinds'
import { LogoWide } from './LogoWide'

export const DvrProgress = lazyComponent(() => import('./DvrProgress'), 'DvrProgress')
export const FilterBar = lazyComponent(() => import('./FilterBar'), 'FilterBar')
export const LogoTime = lazyComponent(() => import('./LogoTime'), 'LogoTime')
export const NavigationMenu = lazyComponent(() => import('../categories/NavigationMenu'), 'NavigationMenu')
const SearchKeyboard = lazyComponent(() => import('../../rails/grids/SearchBar'), 'SearchBar')
const SearchField = lazyComponent(() => import('./SearchField'), 'SearchField')

export const SearchBar = (props: { styling: HeaderDescriptor['searchbars'] }) =>
  isTV() ? <SearchKeyboard {...props} /> : <SearchField {...props} />

/**
 * The room of the categories: what lies below them then stays where it is. Where they get a television's first focus,
 * it holds that for them, which would otherwise open the menu.
 */
function MenuOnItsWay({ isSplit }: { isSplit: boolean }) {
  const topGap = isPhone() && !isSplit ? 0 : NAVIGATION_MENU_TOP_GAP
  const isHeldElsewhere = useIsLoaderFocused()
  const isUnderHero = useHeroCollapse() !== null
  return (
    <FocusPressable
      focusable={isTV() && !isHeldElsewhere && !isUnderHero}
      focusOptions={HOLDS_FOCUS}
      style={{ height: s(topGap + getMenuItemDesignHeight()), marginBottom: getContentInset('content') }}
    />
  )
}

const HOLDS_FOCUS = {
  focusKey: 'categories-loading',
  hasPreferredFocus: true,
  isPlaceholder: true,
  nextFocusLeft: 'side-menu',
  nextFocusUp: 'top-menu',
}

// biome-ignore lint/suspicious/noExplicitAny: each kind has a styling of its own
const COMPONENTS: Record<HeaderKind, ComponentType<{ styling: any }>> = {
  ads: PromotionsAds,
  messages: PromotionsMessages,
  otas: PromotionsOta,
  filterbars: FilterBar,
  searchbars: SearchBar,
  dvrprogress: DvrProgress,
  logotime: LogoTime,
  logowide: LogoWide,
  menus: NavigationMenu,
}

export function HeaderElements({ elements = [] }: { elements: ScreenDescriptor['header'] }) {
  const isReview = useAuthStore(state => isReviewAccount(state.userId))
  const isSplit = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.SPLIT)
  return elements.map((entry, index) => {
    const kind = entry && headerKindOf(entry, { isReview, isSplit })
    if (!kind) return null
    const Component = COMPONENTS[kind]
    return (
      <ErrorBoundary key={index} place="element" resetKey={entry}>
        <Suspense fallback={kind === 'menus' && <MenuOnItsWay isSplit={isSplit} />}>
          <Component styling={(entry as Record<string, unknown>)[kind] ?? {}} />
        </Suspense>
      </ErrorBoundary>
    )
  })
}
