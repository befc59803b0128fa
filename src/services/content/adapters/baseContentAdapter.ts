// The base class of the adapters of the content types.

import { OFFLINE_FALLBACK_MS } from '../../../base/app/constants'
import type {
  AdapterUiConfig,
  CatalogItemRef,
  CatchupOptions,
  ContentAdapter,
  DetailsFetchResult,
  ItemWithLatestEntry,
  LinkTarget,
  PlayOptions,
  PressTarget,
  SubItemOptions,
  WatchingChange,
} from '../../../base/app/items/adapterTypes'
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { resolveTranslation } from '../../../base/app/items/itemNames'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ScreenName } from '../../../base/app/routes/screenNames'
import type { ContentNavigation } from '../../../base/app/stores/contentNavigation'
import { contentStore, getHydratedBundles } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { type FullProfile, profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem, ContentTypeName } from '../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { isMissing, type ListName, missingTitleKey } from '../../profiles/lists/missingTitles'
import { checkIfAccessToContent } from '../catalogue/menus'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { fetchJsonClassified } from '../fetchJson'
import { childList, toStorableProgress, withPlayedChild } from '../playback/watchingEntries'
import { createVisibilityFilter } from '../visibleItems'
import { prepareItem } from './prepareItem'

type NavState<Type extends ContentTypeName> = ContentNavigation[(typeof CONTENT_TYPE_CONFIG)[Type]['navKey']]

const WATCHLIST_MAX_ENTRIES = 20

const loadDownloaded = async (id: string) => (await import('../../downloads/storedItems')).loadStoredItem(id)

export type WatchingProgress = Pick<WatchingEntry, 'kind' | 'progress' | 'children' | 'programs'>

export abstract class BaseContentAdapter<Type extends ContentTypeName = ContentTypeName> implements ContentAdapter {
  abstract readonly type: Type
  abstract readonly uiConfig: AdapterUiConfig

  abstract navigateToDetails(item: ContentItem): void
  abstract play(item: ContentItem, options?: PlayOptions): void

  get config() {
    return CONTENT_TYPE_CONFIG[this.type]
  }

  get aliases(): readonly string[] {
    return this.config.aliases
  }

  get detailsRoute(): ScreenName {
    return this.config.detailsRoute
  }

  get playerRoute(): ScreenName {
    return this.config.playerRoute
  }

  get baseUIConfig(): AdapterUiConfig {
    const { contentKey, isLive, audioType, playerScreen } = this.config
    return {
      top10TileShape: 'Widescreen',
      top10ImageVariant: 'widescreen',
      mixedTileShape: 'Widescreen',
      ppvStorageKey: contentKey,
      reportingPageType: playerScreen ?? 'Home',
      audioReportingPageType: audioType && playerScreen,
      reportingMinDuration: 360,
      isLiveStream: isLive,
      castoolaAdType: 'o',
      playerScreenType: playerScreen,
    }
  }

  get favoriteEmptyKey() {
    return `favorites_${this.config.singular}_empty`
  }

  get watchlistEmptyKey() {
    return `watchlist_${this.config.singular}_empty`
  }

  get downloadsEmptyKey() {
    return `downloads_${this.config.singular}_empty`
  }

  getFlatList() {
    return contentStore.getState()[this.config.flatListKey]
  }

  getBundleCategories() {
    return contentStore.getState().bundles[this.config.bundleKey].categories
  }

  getHydratedBundles() {
    return getHydratedBundles(this.type)
  }

  getNavState(): NavState<Type> {
    return contentStore.getState()[this.config.navKey] as NavState<Type>
  }

  setNavState(fields: Partial<NavState<Type>>): void {
    contentStore.getState().setNavigationState(this.type, fields)
  }

  setCategoryByName(name: string): void {
    const { categories } = this.getHydratedBundles()
    const categoryIndex = categories.findIndex(category => resolveTranslation(category) === name)
    const itemList = categories[categoryIndex]?.items.filter(createVisibilityFilter())
    if (itemList) contentStore.getState().setNavigationState(this.type, { categoryIndex, itemList })
  }

  filterGridItems(items: ContentItem[]): ContentItem[] {
    return items
  }

  private hasMenuAccess(): boolean {
    return [this.type, ...this.aliases].some(checkIfAccessToContent)
  }

  prepareItem(raw: unknown): ContentItem {
    return prepareItem(raw, this.type, this.getFlatList())
  }

  async fetchDetails(id: string): Promise<ContentItem | undefined> {
    const details = await this.fetchDetailsClassified(id)
    return details.kind === 'ok' ? details.item : undefined
  }

  async fetchDetailsClassified(id: string): Promise<DetailsFetchResult> {
    const fetchFile = () =>
      fetchJsonClassified(deploymentFileUrl(this.config.contentKey, 'details', `${id}_details.json`))
    const request = deviceStore.getState().isConnectedToNetwork ? fetchFile() : undefined
    const earlyResult = request && (await withTimeout(request, OFFLINE_FALLBACK_MS))
    // The downloaded copy is used if the details don't load in time or can't be loaded. Reading the copy has a timeout,
    // too: the code for it may have to be loaded from the network.
    const stored =
      earlyResult?.kind !== 'ok' && (await withTimeout(loadDownloaded(id), OFFLINE_FALLBACK_MS).catch(() => undefined))
    if (stored) return { kind: 'ok', item: this.prepareItem(stored) }
    const file = await (request ?? fetchFile())
    return file.kind === 'ok' ? { kind: 'ok', item: this.prepareItem(file.json) } : file
  }

  // Ignores the item's `translations`, which translate its description, not its name.
  getTitle({ name }: ContentItem): string {
    return name ?? ''
  }

  // `hint` is used for items that aren't in the catalogue.
  lookupCatalogItem(id: string, hint?: CatalogItemRef): CatalogItemRef {
    const { item } = this.getNavState()
    const source =
      this.getFlatList().get(id) ??
      (hint?.name && hint.images ? hint : undefined) ??
      (item?._id === id ? item : undefined)
    if (!source) return {}
    const { name, images, parental, url } = source
    return { _id: id, name, images, parental, ...(url && { url }) }
  }

  getWatchingItems(): WatchingEntry[] {
    return profileStore.getState().currentProfile.watchings?.[this.config.watchingsKey] ?? []
  }

  getWatchingStatus(id: string) {
    return this.getWatchingStatusIn(profileStore.getState().currentProfile, id)
  }

  getWatchingStatusIn(profile: FullProfile | null | undefined, id: string): WatchingEntry | undefined {
    return profile?.watchings?.[this.config.watchingsKey]?.find(({ _id }) => _id === id)
  }

  getFavoritesForRails(): ContentItem[] {
    if (!this.hasMenuAccess()) return []
    const { profileKey } = this.config
    const favorites = profileStore.getState().currentProfile.favorites?.[profileKey] ?? []
    return favorites.flatMap(favorite => {
      if (typeof favorite === 'string') return this.getFlatList().get(favorite) ?? []
      return this.getFlatList().get(favorite._id) ?? this.storedItem('favorites', profileKey, favorite)
    })
  }

  getWatchlistForRails(): ContentItem[] {
    if (!this.hasMenuAccess()) return []
    const { watchingsKey } = this.config
    return this.getWatchingItems().flatMap(entry => {
      const listed = this.getFlatList().get(entry._id)
      return listed
        ? ({ ...entry, ...listed, _contentType: this.type } as ContentItem)
        : this.storedItem('watchings', watchingsKey, entry)
    })
  }

  // The profile's own record of a title that isn't in the loaded catalogue. Empty if the title is noted as missing.
  private storedItem(list: ListName, key: string, stored: { _id: string }): ContentItem[] {
    const isHidden = isMissing(profileStore.getState().currentProfile, missingTitleKey(list, key, stored._id))
    return isHidden ? [] : [{ _contentType: this.type, ...stored } as ContentItem]
  }

  handleWatching(change: WatchingChange): void {
    const { newProfile, data, isWatching } = change
    const { watchingsKey } = this.config
    const list: WatchingEntry[] = newProfile.watchings?.[watchingsKey] ?? []
    const previous = list.find(({ _id }) => _id === data._id)
    const others = list.filter(({ _id }) => _id !== data._id)
    const isWatchedSince = ({ _id }: WatchingEntry) => change.isWatchedSince?.(_id) === true
    const entries = isWatching
      ? others
      : [
          ...others.filter(isWatchedSince),
          this.watchingEntry(change, previous),
          ...others.filter(one => !isWatchedSince(one)),
        ].slice(0, WATCHLIST_MAX_ENTRIES)
    newProfile.watchings = { ...newProfile.watchings, [watchingsKey]: entries }
  }

  // Keeps unknown fields of the stored entry: a later version of the application may have added them.
  private watchingEntry(change: WatchingChange, previous: WatchingEntry | undefined) {
    const { _id } = change.data
    const { name, images, parental } = this.lookupCatalogItem(_id, change.data)
    return { ...previous, _id, name, images, parental, ...this.buildProgress(change, previous) } as WatchingEntry
  }

  protected buildProgress(change: WatchingChange, previous?: WatchingEntry): WatchingProgress {
    const { playedUnit } = this.config
    if (!playedUnit) return { kind: 'scalar', progress: { ...previous?.progress, ...toStorableProgress(change) } }
    return { kind: 'children', children: withPlayedChild(childList(previous), change.props?.[playedUnit], change) }
  }

  linkTarget(id: string): LinkTarget | undefined {
    const item = this.getFlatList().get(id)
    return item && { item, open: () => this.navigateToDetails(item) }
  }

  navigateToPlayer(params?: { startType?: string }): void {
    Navigation.navigate(this.playerRoute, params)
  }

  navigateToDetailsFromPlayer(item: ContentItem, _index?: number): void {
    this.navigateToDetails(item)
  }

  navigateToLatest(item: ItemWithLatestEntry, target: PressTarget): void {
    this.onItemPress(item, target)
  }

  openMiniPlayer(item: ContentItem): void {
    this.navigateToDetails(item)
  }

  onItemPress(item: ContentItem, target: PressTarget): void {
    if (target === 'mini') this.openMiniPlayer(item)
    else if (target === 'player') this.playIfAvailable(item)
    else this.navigateToDetails(item)
  }

  onGridItemPress(item: ContentItem, _index: number, _contentType: string): void {
    this.playIfAvailable(item)
  }

  // A title that has left the catalogue can still be in a profile's lists, and may have no stream.
  private playIfAvailable(item: ContentItem): void {
    const catalogue = this.getFlatList()
    if (item.streams || catalogue.size === 0 || catalogue.has(item._id)) this.play(item)
    else this.navigateToDetails(item)
  }

  playSubItem(_subItem: { _id: string } | undefined, _index: number, _options?: SubItemOptions): void {
    throw new Error(`playSubItem not supported for type: ${this.type}`)
  }

  playCatchup(_channel: ContentItem, _options?: CatchupOptions): void {
    throw new Error(`playCatchup not supported for type: ${this.type}`)
  }
}
