/*
 * Maps the element keys of page descriptors to rail types and to names for usage reports, and
 * answers small questions about types, sources and screens. The tables are typed as string records
 * so that any key can be looked up. For the tables of loadable rails and multirails, `satisfies`
 * still makes the compiler demand an entry for each key of the union and a permitted value.
 */
import { ScreenNames } from '../../base/app/routes/screenNames'
import type { ContentElementKind } from '../../base/schemas/descriptor/entries'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import type { TileKind } from '../tiles/shapes'

type MultirailKey = Extract<ContentElementKind, `${string}_multi_rails`>
/**
 * A key such as `square_multi_rails` also ends in `_rails`, so the multirail keys have to be
 * excluded.
 */
type RailKey = Exclude<Extract<ContentElementKind, `${string}_rails`>, MultirailKey>
/** Rails whose items the page doesn't load. */
type OwnItemsKey = 'genre_rails' | 'menu_rails' | 'filter_rails'

/** Rails whose items the page can load. */
export const RailTypesToFilter: Readonly<Record<string, string>> = {
  rectangle_rails: 'Rectangle',
  square_rails: 'Square',
  top10_rails: 'Top10',
  round_rails: 'Round',
  widescreen_rails: 'Widescreen',
  player_rails: 'Player',
  morphing_rails: 'Morphing',
  long_rails: 'Long',
  actors_rails: 'Actor',
  contributors_rails: 'Contributor',
  contributor_cards_rails: 'ContributorCard',
  banner_rails: 'Banner',
  mixed_rails: 'Mixed',
  promo_rails: 'Promo',
  grid_list_rails: 'GridList',
} satisfies Record<Exclude<RailKey, OwnItemsKey>, TileKind | 'GridList'>

/**
 * Adds two rails whose items the page doesn't load. Menu rails share the type 'Banner' with banner
 * rails, so the type alone cannot tell them apart. `filter_rails` has no entry and gives
 * undefined.
 */
export const RailTypes: Readonly<Record<string, string>> = {
  ...RailTypesToFilter,
  genre_rails: 'Genre',
  menu_rails: 'Banner',
}

/**
 * Checks own properties, so inherited names such as `toString` don't match. `genre_rails` gives
 * false, because it is just in `RailTypes`.
 */
export const isLoadedByPage = (key: string) => Object.hasOwn(RailTypesToFilter, key)

/**
 * A missing type becomes an empty string and therefore gives false.
 */
export const isPersonKind = (railType = '') => ['Actor', 'Contributor', 'ContributorCard'].includes(railType)

/** The kinds of tiles whose code is loaded with that of the rails. */
export type EagerTileKind = 'Widescreen' | 'Square' | 'Round' | 'Rectangle' | 'Player' | 'Morphing'

/** The kinds of tiles whose code is loaded separately. */
export type LazyTileKind = Exclude<TileKind, EagerTileKind>

/**
 * Several values differ from their keys, for example `ContentList` is 'Content List'. Compare a
 * source with these constants, not with the key names.
 */
export const RailSource = {
  Watched: 'Watched',
  Continue: 'Continue',
  Favorites: 'Favorites',
  Downloads: 'Downloads',
  Recordings: 'Recordings',
  ContentList: 'Content List',
  AppsAndroidTV: 'AppsAndroidTV',
  Recommended: 'Recommended',
  BecauseYouWatched: 'Because You Watched',
  PopularSearches: 'Popular Searches',
  LatestEpisodes: 'Latest Episodes',
  RelatedContent: 'Related Content',
  ContributorDetails: 'Contributor Details',
  ProviderList: 'Provider List',
} as const

/**
 * `Continue` is not included, although it is a source of its own.
 */
export const isSavedListSource = (source?: string) => source === RailSource.Watched || source === RailSource.Favorites

export const isOperatorListSource = (source?: string) =>
  source === RailSource.ContentList || source === RailSource.LatestEpisodes

/**
 * Looks at the screen, not at the source of a rail. A favourites rail on another screen passes
 * `isSavedListSource` but not this test.
 */
export const isSavedListScreen = (screenName: string) =>
  screenName === ScreenNames.Favorites || screenName === ScreenNames.Watchlist

/** The type of an element's list, such as "Movies" or "Mixed". */
export const listTypeOf = ({ content }: Pick<RailDescriptor, 'content'>): string => content?.list?.type ?? ''

/**
 * 'Tile' is permitted beside the tile kinds for the sake of `tile_multi_rails`.
 */
export const MULTIRAIL_TYPES: Readonly<Record<string, string>> = {
  widescreen_multi_rails: 'Widescreen',
  square_multi_rails: 'Square',
  rectangle_multi_rails: 'Rectangle',
  player_multi_rails: 'Player',
  long_multi_rails: 'Long',
  morphing_multi_rails: 'Morphing',
  round_multi_rails: 'Round',
  tile_multi_rails: 'Tile',
} satisfies Record<MultirailKey, TileKind | 'Tile'>

export const isMultirailKey = (key: string) => Object.hasOwn(MULTIRAIL_TYPES, key)

/**
 * Also covers grids, which the tables above leave out. The compiler doesn't compare these keys
 * with the descriptor's kinds, and a key without an entry gives undefined.
 */
const COMPONENT_TYPES: Readonly<Record<string, string>> = {
  rectangle_rails: 'Rectangle Rails',
  square_rails: 'Square Rails',
  top10_rails: 'Top10 Rails',
  round_rails: 'Round Rails',
  widescreen_rails: 'Wide Rails',
  player_rails: 'Player Rails',
  morphing_rails: 'Morphing Rails',
  long_rails: 'Long Rails',
  banner_rails: 'Banner Rails',
  actors_rails: 'Actors Rails',
  genre_rails: 'Genre Rails',
  menu_rails: 'Menu Rails',
  rectangle_multi_rails: 'Rectangle Multi Rails',
  square_multi_rails: 'Square Multi Rails',
  widescreen_multi_rails: 'Wide Multi Rails',
  player_multi_rails: 'Player Multi Rails',
  long_multi_rails: 'Long Multi Rails',
  morphing_multi_rails: 'Morphing Multi Rails',
  round_multi_rails: 'Round Multi Rails',
  tile_multi_rails: 'Tile Rails',
  rectangle_grids: 'Rectangle Grid',
  square_grids: 'Square Grid',
  widescreen_grids: 'Wide Grid',
  player_grids: 'Player Grid',
  long_grids: 'Long Grid',
}

/** The name of an element in usage reports. */
export const resolveComponentType = (key: string): string | undefined => COMPONENT_TYPES[key]

/** The source of an element in usage reports. */
export function resolveListType({ content }: Pick<RailDescriptor, 'content'>): string | undefined {
  // A content list is reported by the value in `list.list`, since its type would be the same for
  // all such lists. A source such as 'Watched' is reported as it is. An empty or missing value
  // becomes undefined.
  return (content?.type === RailSource.ContentList ? content.list?.list : content?.type) || undefined
}
