// Which component draws an element of a screen, and with what beside the inputs that all elements get.
import type { ComponentType } from 'react'
import { isPhone } from '../app/device/platform'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { detailRegistry, heroRegistry } from '../app/registries'
import { appStore } from '../app/stores/appStore'
import {
  PromotionsAds,
  PromotionsCastoolaAds,
  PromotionsCastoolaFullscreen,
  PromotionsMessages,
  PromotionsOta,
  PromotionsSubscriberMessages,
} from '../commerce/promotions/lazyPromotions'
import { TVGuide_Compact, TVGuide_Horizontal } from '../epg/guides/lazyGuides'
import { testSwitch } from '../host/testSwitch'
import { isReviewAccount } from '../menus/service/availability'
import { findSubmenuParent } from '../rails/grids/submenus'
import { Multirail } from '../rails/multirail/lazyMultirail'
import { Rail } from '../rails/Rail'
import { isMultirailKey, RailTypesToFilter, resolveComponentType } from '../rails/railElements'
import { Genre_Rails, GridList_Rails, Menu_Rails } from '../rails/special/lazyRails'
import type { ElementStyling } from '../schemas/descriptor/elements'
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
  /** The screen's name, behind the route that the operator's own screens share. */
  screenType: string
  userId: string
  lastAiMessage?: unknown
}

// biome-ignore lint/suspicious/noExplicitAny: each kind has inputs of its own beside the common ones
type ElementComponent = ComponentType<any>
type Drawn = { component: ElementComponent; extraProps?: Record<string, unknown> }

export type ResolvedElement = {
  component: ElementComponent
  /** They win over the inputs that all elements get. */
  extraProps: Record<string, unknown>
  /** The tiles of a plain rail. */
  railType?: string
  isMultirail?: boolean
}

/** Nothing where the kind has no place on this device or for this viewer. */
type Choice = (styling: ElementStyling, context: ElementResolutionContext) => Drawn | undefined

const always =
  (component: ElementComponent, extraProps?: Drawn['extraProps']): Choice =>
  () => ({ component, extraProps })

/** With what the page has been answered for it. */
const answered =
  (component: ElementComponent): Choice =>
  ({ data }) => ({ component, extraProps: { data } })

const guide =
  (onLargeScreens?: ElementComponent): Choice =>
  () => {
    const component = isPhone() ? TVGuide_Vertical : onLargeScreens
    return component && { component }
  }

const ELEMENT_MAP: Readonly<Record<string, Choice>> = {
  ads: always(PromotionsAds),
  messages: always(PromotionsMessages),
  otas: answered(PromotionsOta),
  castoolafullscreen: answered(PromotionsCastoolaFullscreen),
  castoolaads: answered(PromotionsCastoolaAds),
  subscriber_message: answered(PromotionsSubscriberMessages),
  filterbars: always(FilterBar),
  // Accounts of the people who review the application for a store have no search.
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

function gridOf(kind: string, gridType: string, styling: ElementStyling, screenType: string): Drawn {
  if (kind === 'genre_grids') return { component: GenreGrid }
  if (kind === 'square_grids' || kind === 'widescreen_grids') {
    const submenuParent = findSubmenuParent(appStore.getState().application.menus, screenType)
    if (submenuParent) return { component: SubmenuGrid, extraProps: { submenuParent, gridType } }
  }
  const isPlaylists = kind === 'widescreen_grids' && styling.type === 'Playlist Grid'
  return isPlaylists ? { component: PlaylistsGrid } : { component: Grid, extraProps: { gridType } }
}

/** Null for kinds that draw nothing here. */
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
  const drawn = gridType ? gridOf(kind, gridType, styling, context.screenType) : ELEMENT_MAP[kind]?.(styling, context)
  if (drawn) return { component: drawn.component, extraProps: { ...drawn.extraProps, componentType } }
  const railType = ELEMENT_MAP[kind] ? undefined : RailTypesToFilter[kind]
  return railType ? { component: Rail, extraProps: { componentType }, railType } : null
}

const NEVER_FIRST = ['filterbars', 'dvrprogress', 'logotime']

/** Whether an element could be what the first focus of a page goes to. */
export const canTakeFocus = (kind: string): boolean => !NEVER_FIRST.includes(kind)

/** Lets a journey ask which elements this device has. */
testSwitch('elements', {
  has(part: 'header' | 'hero' | 'content', kind: string): boolean {
    if (part === 'header') return headerKindOf({ [kind]: {} }, { isReview: false, isSplit: false }) !== undefined
    if (part === 'hero') return heroRegistry.has(kind) || detailRegistry.has(kind)
    return resolveElement(kind, {}, { screenType: '', userId: '' }) !== null
  },
})
