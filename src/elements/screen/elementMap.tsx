// The components that render the elements of a screen's content, and their props in addition to `ElementProps`.
import type { ComponentType } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import { detailRegistry, heroRegistry } from '../../base/app/registries'
import { appStore } from '../../base/app/stores/appStore'
import { testSwitch } from '../../base/host/testSwitch'
import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import { isReviewAccount } from '../../services/menus/availability'
import {
  PromotionsAds,
  PromotionsCastoolaAds,
  PromotionsCastoolaFullscreen,
  PromotionsMessages,
  PromotionsOta,
  PromotionsSubscriberMessages,
} from '../commerce/promotions/lazyPromotions'
import { TVGuide_Compact, TVGuide_Horizontal } from '../epg/guides/lazyGuides'
import { isMultirailKey, RailTypesToFilter, resolveComponentType } from '../rails/elements'
import { findSubmenuParent } from '../rails/grids/submenus'
import { Multirail } from '../rails/multirail/lazyMultirail'
import { Rail } from '../rails/Rail'
import { Genre_Rails, GridList_Rails, Menu_Rails } from '../rails/special/lazyRails'
import { GRID_TYPES } from './gridElements'
import { DvrProgress, FilterBar, LogoTime, NavigationMenu, SearchBar } from './header/HeaderElements'
import { headerKindOf } from './header/headerKinds'

const EpgFilterRail = lazyComponent(() => import('../epg/filter/EpgFilterRail'), 'EpgFilterRail')
const TVGuide_Vertical = lazyComponent(() => import('../epg/phone/TVGuide_Vertical'), 'TVGuide_Vertical')
const Grid = lazyComponent(() => import('../rails/grids/Grid'), 'Grid')
const GenreGrid = lazyComponent(() => import('../rails/grids/GenreGrid'), 'GenreGrid')
const PlaylistsGrid = lazyComponent(() => import('../rails/grids/PlaylistsGrid'), 'PlaylistsGrid')
const SubmenuGrid = lazyComponent(() => import('../rails/grids/SubmenuGrid'), 'SubmenuGrid')
const Torlix = lazyComponent(() => import('../assistant/Torlix'), 'Torlix')

export type ElementResolutionContext = {
  /** The name of the route, or the type of the screen for the operator's custom screens. */
  screenType: string
  userId: string
  lastAiMessage?: unknown
}

// biome-ignore lint/suspicious/noExplicitAny: each kind has its own props in addition to the common ones
type ElementComponent = ComponentType<any>
type ComponentWithProps = { component: ElementComponent; extraProps?: Record<string, unknown> }

export type ResolvedElement = {
  component: ElementComponent
  /** These override the `ElementProps`. */
  extraProps: Record<string, unknown>
  /** The kind of tiles in a plain rail. */
  railType?: string
  isMultirail?: boolean
}

/** Returns nothing if the element isn't available on this device or for this viewer. */
type ElementResolver = (styling: ElementStyling, context: ElementResolutionContext) => ComponentWithProps | undefined

const always =
  (component: ElementComponent, extraProps?: ComponentWithProps['extraProps']): ElementResolver =>
  () => ({ component, extraProps })

/** Passes on the data that the page has loaded for the element. */
const withData =
  (component: ElementComponent): ElementResolver =>
  ({ data }) => ({ component, extraProps: { data } })

const guide =
  (onLargeScreens?: ElementComponent): ElementResolver =>
  () => {
    const component = isPhone() ? TVGuide_Vertical : onLargeScreens
    return component && { component }
  }

const ELEMENT_MAP: Readonly<Record<string, ElementResolver>> = {
  ads: always(PromotionsAds),
  messages: always(PromotionsMessages),
  otas: withData(PromotionsOta),
  castoolafullscreen: withData(PromotionsCastoolaFullscreen),
  castoolaads: withData(PromotionsCastoolaAds),
  subscriber_message: withData(PromotionsSubscriberMessages),
  filterbars: always(FilterBar),
  // App store reviewers have special accounts without search.
  searchbars: (_, { userId }) => (isReviewAccount(userId) ? undefined : { component: SearchBar }),
  dvrprogress: always(DvrProgress),
  logotime: always(LogoTime),
  menus: always(NavigationMenu),
  torlix: (_, { lastAiMessage }) => ({ component: Torlix, extraProps: { lastMessage: lastAiMessage } }),
  menu_rails: always(Menu_Rails),
  genre_rails: always(Genre_Rails),
  grid_list_rails: always(GridList_Rails),
  filter_rails: always(EpgFilterRail),
  guide_horizontal: guide(TVGuide_Horizontal),
  guide_compact: guide(TVGuide_Compact),
  guide_vertical: guide(),
}

function gridOf(kind: string, gridType: string, styling: ElementStyling, screenType: string): ComponentWithProps {
  if (kind === 'genre_grids') return { component: GenreGrid }
  if (kind === 'square_grids' || kind === 'widescreen_grids') {
    const submenuParent = findSubmenuParent(appStore.getState().application.menus, screenType)
    if (submenuParent) return { component: SubmenuGrid, extraProps: { submenuParent, gridType } }
  }
  const isPlaylists = kind === 'widescreen_grids' && styling.type === 'Playlist Grid'
  return isPlaylists ? { component: PlaylistsGrid } : { component: Grid, extraProps: { gridType } }
}

/** Returns null if the kind is unknown, or not available on this device or for this viewer. */
export function resolveElement(
  kind: string,
  styling: ElementStyling,
  context: ElementResolutionContext,
): ResolvedElement | null {
  const componentType = resolveComponentType(kind)
  if (isMultirailKey(kind)) {
    return { component: Multirail, extraProps: { railType: kind, componentType }, isMultirail: true }
  }
  const gridType = GRID_TYPES[kind]
  const resolved = gridType
    ? gridOf(kind, gridType, styling, context.screenType)
    : ELEMENT_MAP[kind]?.(styling, context)
  if (resolved) return { component: resolved.component, extraProps: { ...resolved.extraProps, componentType } }
  const railType = ELEMENT_MAP[kind] ? undefined : RailTypesToFilter[kind]
  return railType ? { component: Rail, extraProps: { componentType }, railType } : null
}

const NEVER_FIRST = ['filterbars', 'dvrprogress', 'logotime']

/** Whether an element can take the first focus of a page. */
export const canTakeFocus = (kind: string): boolean => !NEVER_FIRST.includes(kind)

/** Lets end-to-end tests check which elements this device supports. */
testSwitch('elements', {
  has(section: 'header' | 'hero' | 'content', kind: string): boolean {
    if (section === 'header') return headerKindOf({ [kind]: {} }, { isReview: false, isSplit: false }) !== undefined
    if (section === 'hero') return heroRegistry.has(kind) || detailRegistry.has(kind)
    return resolveElement(kind, {}, { screenType: '', userId: '' }) !== null
  },
})
