// What an adapter is: how everything else reaches a content type, from its items and what a profile keeps of them to
// what a press on one does. Types with more to offer than this (playing one episode of a show) have it on the adapter
// itself.
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'
import type { LatestEntry } from '../../schemas/latest'
import type { SubItem, SubItemType } from '../../schemas/subItem'
import type { WatchingEntry } from '../../schemas/watchings'
import type { ScreenName } from '../routes/screenNames'
import type { Category, FlatList } from '../stores/catalogueIngest'
import type { ContentNavigation } from '../stores/contentNavigation'
import type { EditedCategory, HydratedBundle } from '../stores/contentStore'
import type { FullProfile } from '../stores/profileStore'
import type { ContentNavKey, ContentTypeConfig, PlayedUnit } from './contentTypes'

export type TileShape = 'Widescreen' | 'Rectangle' | 'Square' | 'Round'
type AudioShape = 'square' | 'widescreen' | 'poster'

export type AudioDetailConfig = {
  /** Of each unit, and of the whole collection. */
  buttons: ('download' | 'trailer' | 'info' | 'playlist' | 'play')[]
  collectionActions: ('play' | 'shuffle')[]
  searchFields: string[]
  /** Stands under a unit's name. */
  subtitleField?: string
  /** The first is the order in which the page opens; dates are sorted by `sortField`. */
  sortModes: ('date-desc' | 'date-asc' | 'title-asc' | 'title-desc')[]
  sortField?: string
  showProgress: boolean
}

/** How the rest of the application presents and reports a type. */
export type AdapterUiConfig = {
  top10TileShape: TileShape
  top10ImageVariant: 'widescreen' | 'poster' | 'square'
  /** In lists of several types. */
  mixedTileShape: TileShape | 'Round'
  /** The type's list in the account's record of purchases and rentals. */
  ppvStorageKey: string
  ppvDisplayName?: string
  reportingPageType: string
  audioReportingPageType?: string
  /** Seconds: shorter stays aren't reported. */
  reportingMinDuration: number
  isLiveStream: boolean
  /** How advertisement requests name the type. */
  castoolaAdType: 'o' | 'v' | 'c'
  /** The descriptor's screen that describes the type's player. */
  playerScreenType?: string
  audioSourcePrefix?: string
  /** Which pictures stand for a collection and for one of its children. */
  audioImage?: {
    itemFields: string[]
    collectionFields: string[]
    defaultShape: AudioShape
    shapeByContext?: Record<string, AudioShape>
  }
  /** What the details page of a collection offers. */
  audioDetail?: AudioDetailConfig
  mobileOnly?: boolean
}

export type DetailsFetchResult =
  { kind: 'ok'; item: ContentItem } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

/** What a profile keeps of an item, enough to show it without the catalogue. */
export type CatalogItemRef = Partial<Pick<ContentItem, '_id' | 'name' | 'images' | 'parental' | 'url'>>

/** What was played of an item, and where it stands. */
export type PlayedChild = { _id: string; childIndex: number; subChildIndex?: number }

export type WatchingChange = {
  /** A copy, which is changed; whoever made it stores it. */
  newProfile: FullProfile
  data: CatalogItemRef & { _id: string }
  /** Whether the item is on the list now and is to leave it. Otherwise it goes to the front. */
  isWatching: boolean
  /** Whether another title was watched since, and stays in front. */
  isLater?(id: string): boolean
  /** Seconds. */
  duration?: number
  position?: number
  props?: Partial<Record<PlayedUnit, PlayedChild>> & { program?: EpgProgram }
  /** Only the copy changes, not the category that shows the current profile's list. */
  leavesCategories?: boolean
}

export type PlayOptions = { startType?: string; fromRecommendations?: boolean }
export type SubItemOptions = { startType?: string; seasonIndex?: number }
export type CatchupOptions = PlayOptions & { program?: EpgProgram; programIndex?: number; programList?: EpgProgram[] }

export type LinkTarget = { item: ContentItem; open(): void }

/** The part of a rail's or grid's descriptor that decides what a press does. */
export type PressBehavior = {
  content?: { play_directly?: boolean | null; open_mini_player?: boolean | null }
}

/** In rails of latest episodes an item carries the newest of its children. */
export type ItemWithLatestEntry = ContentItem & { _latest?: LatestEntry }

export interface ContentAdapter {
  readonly type: ContentTypeName
  readonly aliases: readonly string[]
  readonly detailsRoute: ScreenName
  readonly playerRoute: ScreenName
  readonly config: ContentTypeConfig
  readonly uiConfig: AdapterUiConfig

  /** Keys of the texts for empty lists. */
  readonly favoriteEmptyKey: string
  readonly watchlistEmptyKey: string
  readonly downloadsEmptyKey: string

  getFlatList(): FlatList
  getBundleCategories(): Category[]
  getHydratedBundles(): HydratedBundle
  setHydratedBundles(bundle: { categories: readonly EditedCategory[] }): void
  /** What screens and players of the type work on. */
  getNavState(): ContentNavigation[ContentNavKey]
  setNavState(fields: object): void
  setCategoryByName(name: string): void
  filterGridItems(items: ContentItem[]): ContentItem[]
  hasMenuAccess(): boolean

  /** An item from any file of the storage. Its access follows the catalogue, whatever the file says. */
  prepareItem(raw: unknown): ContentItem
  prepareItems(list: readonly unknown[]): ContentItem[]
  fetchDetails(id: string): Promise<ContentItem | undefined>
  fetchDetailsClassified(id: string): Promise<DetailsFetchResult>
  getTitle(item: ContentItem): string
  lookupCatalogItem(id: string, hint?: CatalogItemRef): CatalogItemRef

  /** Of the current profile, newest first. */
  getWatchingItems(): WatchingEntry[]
  getWatchingStatus(id: string): WatchingEntry | undefined
  getWatchingStatusIn(profile: FullProfile | null | undefined, id: string): WatchingEntry | undefined
  getFavoritesForRails(): ContentItem[]
  getWatchlistForRails(): ContentItem[]
  handleWatching(change: WatchingChange): void
  /** Keep the categories that show these lists in step with them. */
  syncFavoriteCategory(id: string, remove: boolean): void
  syncWatchlistCategory(id: string, remove: boolean): void

  /** What a link or a notification names. */
  linkTarget(id: string): LinkTarget | undefined
  navigateToDetails(item: ContentItem): void
  navigateToDetailsFromPlayer(item: ContentItem, index?: number): void
  navigateToLatest(item: ItemWithLatestEntry, styling: PressBehavior, flags: { play?: boolean; mini?: boolean }): void
  navigateToPlayer(params?: { startType?: string }): void
  play(item: ContentItem, options?: PlayOptions): void
  playSubItem(subItem: { _id: string } | undefined, index: number, options?: SubItemOptions): void
  playCatchup(channel: ContentItem, options?: CatchupOptions): void
  openMiniPlayer(item: ContentItem): void
  /** A press on a tile. */
  getDetailsScreen(item: ContentItem, styling: PressBehavior): void
  /** In a grid, where the item plays at once. Some types go on within the grid's own list. */
  onGridItemPress(item: ContentItem, index: number, contentType: string): void
}

export interface SubItemAdapter {
  readonly type: SubItemType
  readonly aliases: readonly string[]
  readonly detailsRoute: ScreenName
  readonly parentContentType: ContentTypeName
  readonly mixedTileShape: TileShape

  prepareItem(raw: unknown): SubItem
  getTitle(item: SubItem): string
  getSubtitle(item: SubItem): string | undefined
  getHeroImage(item: SubItem): string
  /** The item of the catalogue that it belongs to. */
  getParentRef(item: SubItem): { _id: string; _contentType: ContentTypeName } | null
  navigateToDetails(item: SubItem): void
  playFromCard(item: SubItem): void
}
