import { type ComponentType, Suspense } from 'react'
import { isPhone, isTV } from '../../../base/app/device/platform'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import type { ScreenDescriptor } from '../../../base/schemas/descriptor'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { useIsLoaderFocused } from '../../../kit/components/FocusableLoader'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { isReviewAccount } from '../../../services/menus/availability'
import { PromotionsAds, PromotionsMessages, PromotionsOta } from '../../commerce/promotions/lazyPromotions'
import { useHeroCollapse } from '../../hero/heroCollapse'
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

/** Reserves the space of the category menu while its code loads. */
function MenuPlaceholder({ isSplit }: { isSplit: boolean }) {
  const topGap = isPhone() && !isSplit ? 0 : NAVIGATION_MENU_TOP_GAP
  const isHeldByLoader = useIsLoaderFocused()
  const isUnderHero = useHeroCollapse() !== null
  return (
    <FocusPressable
      focusable={isTV() && !isHeldByLoader && !isUnderHero}
      focusOptions={PLACEHOLDER_FOCUS}
      style={{ height: s(topGap + getMenuItemDesignHeight()), marginBottom: getContentInset('content') }}
    />
  )
}

const PLACEHOLDER_FOCUS = {
  focusKey: 'categories-loading',
  hasPreferredFocus: true,
  isPlaceholder: true,
  nextFocusLeft: 'side-menu',
  nextFocusUp: 'top-menu',
}

// biome-ignore lint/suspicious/noExplicitAny: each kind has its own styling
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
      <ErrorBoundary key={index} level="element" resetKey={entry}>
        <Suspense fallback={kind === 'menus' && <MenuPlaceholder isSplit={isSplit} />}>
          <Component styling={(entry as Record<string, unknown>)[kind] ?? {}} />
        </Suspense>
      </ErrorBoundary>
    )
  })
}
