// The interface of the content adapters. Code that handles several content types uses it for their items, for what a
// profile stores about these, and for presses on them.
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'
import type { LatestEntry } from '../../schemas/latest'
import type { SubItem, SubItemType } from '../../schemas/subItem'
import type { WatchingEntry } from '../../schemas/watchings'
import type { ScreenName } from '../routes/screenNames'
import type { Category, ItemsById } from '../stores/catalogueIngest'
import type { ContentNavigation } from '../stores/contentNavigation'
import type { HydratedBundle } from '../stores/contentStore'
import type { FullProfile } from '../stores/profileStore'
import type { ContentNavKey, ContentTypeConfig, PlayedUnit } from './contentTypes'

export type TileShape = 'Widescreen' | 'Rectangle' | 'Square' | 'Round'
type AudioShape = 'square' | 'widescreen' | 'poster'

export type AudioDetailConfig = {
  /** Buttons of each unit, and of the whole collection. */
  buttons: ('download' | 'trailer' | 'info' | 'playlist' | 'play')[]
  collectionActions: ('play' | 'shuffle')[]
  searchFields: string[]
  /** The field that is shown below a unit's name. */
  subtitleField?: string
  /** The sort orders that the page offers; the first one is the initial one. Dates are sorted by `sortField`. */
  sortModes: ('date-desc' | 'date-asc' | 'title-asc' | 'title-desc')[]
  sortField?: string
  showProgress: boolean
}

/** How pages, reports and advertisement requests treat a type. */
export type AdapterUiConfig = {
  top10TileShape: TileShape
  top10ImageVariant: 'widescreen' | 'poster' | 'square'
  /** The tile's shape in lists that mix several types. */
  mixedTileShape: TileShape | 'Round'
  /** Key of the type's list in the account's purchases and rentals. */
  ppvStorageKey: string
  ppvDisplayName?: string
  reportingPageType: string
  audioReportingPageType?: string
  /** Visits that are shorter than this number of seconds aren't reported. */
  reportingMinDuration: number
  isLiveStream: boolean
  /** The type's name in advertisement requests. */
  castoolaAdType: 'o' | 'v' | 'c'
  /** The descriptor's screen for the type's player. */
  playerScreenType?: string
  audioSourcePrefix?: string
  /**
   * The fields in which an image is looked up: `itemFields` of the unit first, then `collectionFields` of its
   * collection.
   */
  audioImage?: {
    itemFields: string[]
    collectionFields: string[]
    defaultShape: AudioShape
    shapeByContext?: Record<string, AudioShape>
  }
  /** What the details page of an audio collection offers, such as its buttons and sort orders. */
  audioDetail?: AudioDetailConfig
  mobileOnly?: boolean
}

export type DetailsFetchResult =
  { kind: 'ok'; item: ContentItem } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

/** The fields of an item that a profile stores, so that the item can be shown without the catalogue. */
export type CatalogItemRef = Partial<Pick<ContentItem, '_id' | 'name' | 'images' | 'parental' | 'url'>>

/** The unit that was played, with its index in the collection (for an episode: the season and the episode). */
export type PlayedChild = { _id: string; childIndex: number; subChildIndex?: number }

export type WatchingChange = {
  /** The profile to change, which is a copy. The caller saves it. */
  newProfile: FullProfile
  data: CatalogItemRef & { _id: string }
  /** True if the item is on the list and has to be removed. Otherwise it moves to the front. */
  isWatching: boolean
  /** Whether another title was watched after this one, and therefore stays ahead of it in the list. */
  isWatchedSince?(id: string): boolean
  /** The duration of the item and the playback position, in seconds. */
  duration?: number
  position?: number
  props?: Partial<Record<PlayedUnit, PlayedChild>> & { program?: EpgProgram }
}

export type PlayOptions = { startType?: string; fromRecommendations?: boolean }
export type SubItemOptions = { startType?: string; seasonIndex?: number }
export type CatchupOptions = PlayOptions & { program?: EpgProgram; programIndex?: number; programList?: EpgProgram[] }

export type LinkTarget = { item: ContentItem; open(): void }

/** What a press on an item opens. `pressTargetOf` decides it for each rail and grid. */
export type PressTarget = 'details' | 'player' | 'mini'

/** An item of a rail with latest episodes. `_latest` is its newest unit. */
export type ItemWithLatestEntry = ContentItem & { _latest?: LatestEntry }

export interface ContentAdapter {
  readonly type: ContentTypeName
  readonly aliases: readonly string[]
  readonly detailsRoute: ScreenName
  readonly playerRoute: ScreenName
  readonly config: ContentTypeConfig
  readonly uiConfig: AdapterUiConfig

  /** Text keys of the messages for empty lists. */
  readonly favoriteEmptyKey: string
  readonly watchlistEmptyKey: string
  readonly downloadsEmptyKey: string

  getFlatList(): ItemsById
  getBundleCategories(): Category[]
  getHydratedBundles(): HydratedBundle
  /** The item and the lists that pages and players of the type currently show. */
  getNavState(): ContentNavigation[ContentNavKey]
  setNavState(fields: object): void
  setCategoryByName(name: string): void
  filterGridItems(items: ContentItem[]): ContentItem[]

  /** Normalises an item from any stored file. The catalogue's locks and prices take precedence over its own. */
  prepareItem(raw: unknown): ContentItem
  fetchDetails(id: string): Promise<ContentItem | undefined>
  fetchDetailsClassified(id: string): Promise<DetailsFetchResult>
  getTitle(item: ContentItem): string
  lookupCatalogItem(id: string, hint?: CatalogItemRef): CatalogItemRef

  /** The titles that the current profile has watched or put on its watchlist, newest first. */
  getWatchingItems(): WatchingEntry[]
  getWatchingStatus(id: string): WatchingEntry | undefined
  getWatchingStatusIn(profile: FullProfile | null | undefined, id: string): WatchingEntry | undefined
  getFavoritesForRails(): ContentItem[]
  getWatchlistForRails(): ContentItem[]
  handleWatching(change: WatchingChange): void

  /** The item that a link or a notification refers to. */
  linkTarget(id: string): LinkTarget | undefined
  navigateToDetails(item: ContentItem): void
  navigateToDetailsFromPlayer(item: ContentItem, index?: number): void
  /** Handles a press on a tile that shows the newest unit of its item. */
  navigateToLatest(item: ItemWithLatestEntry, target: PressTarget): void
  navigateToPlayer(params?: { startType?: string }): void
  play(item: ContentItem, options?: PlayOptions): void
  playSubItem(subItem: { _id: string } | undefined, index: number, options?: SubItemOptions): void
  playCatchup(channel: ContentItem, options?: CatchupOptions): void
  openMiniPlayer(item: ContentItem): void
  /** Handles a press on a tile. */
  onItemPress(item: ContentItem, target: PressTarget): void
  /**
   * Handles a press in a grid whose items play directly. If `contentType` is "Course", they are the lessons of the open
   * course.
   */
  onGridItemPress(item: ContentItem, index: number, contentType: string): void
}

export interface SubItemAdapter {
  readonly type: SubItemType
  readonly aliases: readonly string[]
  readonly detailsRoute: ScreenName
  readonly parentContentType: ContentTypeName
  readonly mixedTileShape: TileShape

  prepareItem(raw: unknown): SubItem
  getSubtitle(item: SubItem): string | undefined
  /** The catalogue's item that the unit belongs to. */
  getParentRef(item: SubItem): { _id: string; _contentType: ContentTypeName } | null
  navigateToDetails(item: SubItem): void
  playFromCard(item: SubItem): void
}
