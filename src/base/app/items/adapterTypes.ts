// The interface of the adapters by which the code handles different content types alike.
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
  /** `buttons` belong to a unit, `collectionActions` to the whole collection. */
  buttons: ('download' | 'trailer' | 'info' | 'playlist' | 'play')[]
  collectionActions: ('play' | 'shuffle')[]
  searchFields: string[]
  /** The field whose text begins a unit's subtitle. */
  subtitleField?: string
  /** The first one is the initial sort order. */
  sortModes: ('date-desc' | 'date-asc' | 'title-asc' | 'title-desc')[]
  sortField?: string
  showProgress: boolean
}

export type AdapterUiConfig = {
  top10TileShape: TileShape
  top10ImageVariant: 'widescreen' | 'poster' | 'square'
  /** The shape of the type's tiles in lists that mix several types. The library also uses it. */
  mixedTileShape: TileShape | 'Round'
  /** Key of the type's list in the account's purchases and rentals. */
  ppvStorageKey: string
  ppvDisplayName?: string
  reportingPageType: string
  audioReportingPageType?: string
  /**
   * A stay in the video player is reported if it lasts longer than this, in seconds. The players for audio and reels
   * have limits of their own.
   */
  reportingMinDuration: number
  isLiveStream: boolean
  /** The type's name in advertisement requests. */
  castoolaAdType: 'o' | 'v' | 'c'
  /** The descriptor's screen for the type's player. */
  playerScreenType?: string
  audioSourcePrefix?: string
  /** `itemFields` are the image fields of a unit, `collectionFields` those of its collection. */
  audioImage?: {
    itemFields: string[]
    collectionFields: string[]
    defaultShape: AudioShape
    shapeByContext?: Record<string, AudioShape>
  }
  audioDetail?: AudioDetailConfig
  mobileOnly?: boolean
}

export type DetailsFetchResult =
  { kind: 'ok'; item: ContentItem } | { kind: 'miss' } | { kind: 'error'; isRefused?: boolean; isOutage?: boolean }

export type CatalogItemRef = Partial<Pick<ContentItem, '_id' | 'name' | 'images' | 'parental' | 'url'>>

/** `childIndex` is the unit's index or, in reels, its number. `subChildIndex` is the index of an episode's season. */
export type PlayedChild = { _id: string; childIndex: number; subChildIndex?: number }

export type WatchingChange = {
  /** A copy of the profile, which `handleWatching` changes. */
  newProfile: FullProfile
  data: CatalogItemRef & { _id: string }
  /** True removes the item from the list. */
  isWatching: boolean
  /** Whether the entry with this id was changed later than `data`, which is then listed after it. */
  isWatchedSince?(id: string): boolean
  /** In seconds. */
  duration?: number
  position?: number
  props?: Partial<Record<PlayedUnit, PlayedChild>> & { program?: EpgProgram }
}

export type PlayOptions = { startType?: string; fromRecommendations?: boolean }
export type SubItemOptions = { startType?: string; seasonIndex?: number }
export type CatchupOptions = PlayOptions & { program?: EpgProgram; programIndex?: number; programList?: EpgProgram[] }

export type LinkTarget = { item: ContentItem; open(): void }

/** What a press on an item opens. */
export type PressTarget = 'details' | 'player' | 'mini'

/** `_latest` is the item's newest unit. */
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
  /** The state of the type's pages and players, such as the current item. */
  getNavState(): ContentNavigation[ContentNavKey]
  setNavState(fields: object): void
  setCategoryByName(name: string): void
  filterGridItems(items: ContentItem[]): ContentItem[]

  /** Normalises a received item, and merges it with its record in the catalogue. */
  prepareItem(raw: unknown): ContentItem
  fetchDetails(id: string): Promise<ContentItem | undefined>
  fetchDetailsClassified(id: string): Promise<DetailsFetchResult>
  getTitle(item: ContentItem): string
  lookupCatalogItem(id: string, hint?: CatalogItemRef): CatalogItemRef

  /** The current profile's watchlist, which also contains titles that were played. */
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
  onItemPress(item: ContentItem, target: PressTarget): void
  /** If `contentType` is "Course", the lesson at `index` of the open course plays. */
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
  /** The catalogue's item that the season or unit belongs to. */
  getParentRef(item: SubItem): { _id: string; _contentType: ContentTypeName } | null
  navigateToDetails(item: SubItem): void
  playFromCard(item: SubItem): void
}
