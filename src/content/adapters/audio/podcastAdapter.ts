// For playing, the episodes stand newest first; for an episode's details page, as they were delivered.
import type { AdapterUiConfig, LatestItem, PressStyling } from '../../../app/items/adapterTypes'
import { Navigation } from '../../../app/routes/navigation'
import { ScreenNames } from '../../../app/routes/screenNames'
import { appStore } from '../../../app/stores/appStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { isCached } from '../../../downloads/service/cachedItems'
import type { ContentItem } from '../../../schemas/contentItem'
import { getLatestEntry } from '../../playback/latestEntry'
import { beginMiniPlayerPress } from '../../playback/miniPlayerPress'
import { CollectionAdapter } from './collectionAdapter'
import { hasPodcastEpisodeScreen } from './podcastEpisodeScreen'
import { resolveSubItemIndex, sortEpisodesNewestFirst } from './subItems'

export type PodcastEpisode = NonNullable<ContentItem['episodes']>[number]

/**
 * `index` counts in the episodes sorted newest first, not in `details.episodes`.
 */
type Latest = { details: ContentItem; episode: PodcastEpisode; index: number }

// The newest one, where the show doesn't have this one.
function episodeOf(details: ContentItem | undefined, episodeId: string): Latest | null {
  const episodes = sortEpisodesNewestFirst(details?.episodes)
  const index = resolveSubItemIndex(episodes, { _id: episodeId })
  const episode = episodes?.[index]
  return details && episode ? { details, episode, index } : null
}

/**
 * Each press first writes the navigation state and then opens a page or the mini player, which
 * take from there what to show or play. Methods that play go through `setEpisodeFromCardNav`, so
 * the list, the index and the episode are always written together.
 */
export class PodcastAdapter extends CollectionAdapter<'Podcasts'> {
  readonly type = 'Podcasts'
  readonly aliases = ['Podcast', 'Podcasts', 'Podcast_Episode', 'podcasts']
  readonly detailsRoute = ScreenNames.Podcast
  readonly playerRoute = ScreenNames.Podcast_Player
  protected readonly unitsKey = 'episodes'
  protected readonly childKey = 'podcastEpisode'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    mixedTileShape: 'Square',
    reportingPageType: 'Podcast Player',
    audioReportingPageType: 'Podcast Player',
    playerScreenType: 'Podcast Player',
    ppvDisplayName: 'Podcast',
    audioSourcePrefix: 'podcast',
    audioImage: {
      itemFields: ['widescreen', 'square', 'poster'],
      collectionFields: ['square', 'poster', 'background'],
      defaultShape: 'widescreen',
      shapeByContext: { 'main-cover': 'square' },
    },
    audioDetail: {
      buttons: ['download', 'trailer', 'info', 'playlist', 'play'],
      collectionActions: ['play'],
      searchFields: ['title', 'guests', 'producer', 'writer', 'description'],
      sortModes: ['date-desc', 'date-asc'],
      sortField: 'number',
      showProgress: true,
    },
  }

  navigateToDetails(show: ContentItem): void {
    this.setNavState({ item: show })
    this.openDetails(false)
  }

  detailsWithIndex(show: ContentItem, itemIndex: number, replace = false): void {
    // The list is that of the category that the navigation state names, so `itemIndex` has to be
    // the show's place in that category. Without such a category the list is empty.
    const itemList = this.getHydratedBundles().categories[this.getNavState().categoryIndex]?.items ?? []
    this.setNavState({ item: show, itemList, itemIndex })
    this.openDetails(replace)
  }

  override onGridItemPress(show: ContentItem, index: number): void {
    this.detailsWithIndex(show, index)
  }

  /**
   * The details take the player's place in the stack instead of lying on top of it.
   */
  override navigateToDetailsFromPlayer(show: ContentItem, index = 0): void {
    this.detailsWithIndex(show, index, true)
  }

  setDirectPlayNav(show: ContentItem): void {
    this.setEpisodeFromCardNav(show, undefined, 0)
  }

  // Without an episode, the newest.
  setEpisodeFromCardNav(show: ContentItem, episode: PodcastEpisode | undefined, index: number): void {
    const subItems = sortEpisodesNewestFirst(show.episodes) ?? []
    // The caller's index may count in another order, or be a mere 0, so the place is worked out
    // anew from the episode. With a, b and c delivered oldest first, the list is c, b, a, and a
    // press on a has to give 2.
    const subItemIndex = episode ? resolveSubItemIndex(subItems, episode, index) : 0
    // The copy carries the sorted episodes too, so that `subItemIndex` fits both `item.episodes`
    // and `subItems`.
    const item = { ...show, episodes: subItems } as ContentItem
    // A show without episodes leaves `subItem` undefined and the index at 0. `start` rules this
    // out by checking for units first; other callers have to know their show.
    this.setNavState({ item, subItems, subItemIndex, subItem: episode ?? subItems[0] })
  }

  playEpisodeFromCard(show: ContentItem, episode: PodcastEpisode | undefined, index: number): void {
    this.setEpisodeFromCardNav(show, episode, index)
    this.open('player')
  }

  // Of the show that is open.
  playEpisode(episode: PodcastEpisode, index: number): void {
    const { item } = this.getNavState()
    if (item) this.playEpisodeFromCard(item, episode, index)
  }

  override playSubItem(episode: PodcastEpisode | undefined, index: number): void {
    if (episode) this.playEpisode(episode, index)
  }

  navigateToEpisodeDetails(show: ContentItem, episode: PodcastEpisode, index: number): void {
    // This index counts in the delivered order, unlike the one for playing. The route carries the
    // same number as the navigation state, so `resolvePodcastEpisode` can take the episode from
    // the state without a fetch, and can find it again in a fetched show.
    const episodeIndex = resolveSubItemIndex(show.episodes, episode, index)
    this.setNavState({ item: show, subItems: show.episodes ?? [], subItemIndex: episodeIndex, subItem: episode })
    Navigation.push(ScreenNames.Podcast_Episode, { contentId: show._id, episodeIndex })
  }

  async resolveLatestEpisode(showId: string, episodeId: string): Promise<Latest | null> {
    // Only looks the episode up: neither the navigation state nor the page changes.
    return episodeOf(await this.fetchDetails(showId), episodeId)
  }

  // These three give whether the press led anywhere.
  playLatestFromCard(showId: string, episodeId: string): Promise<boolean> {
    return this.followEpisode(showId, episodeId, 'player')
  }

  openLatestInMiniPlayer(showId: string, episodeId: string): Promise<boolean> {
    return this.followEpisode(showId, episodeId, 'mini')
  }

  openLatestEpisodeDetails(showId: string, episodeId: string): Promise<boolean> {
    return this.followEpisode(showId, episodeId, 'details')
  }

  private async followEpisode(showId: string, episodeId: string, to: 'player' | 'mini' | 'details'): Promise<boolean> {
    // No episode is named to the fetch, so for the mini player any episode in the answer is
    // enough. That fits `episodeOf`, which falls back to the newest.
    const show = await this.fetchForPress(showId, to === 'mini')
    // A press that was overtaken, a show that didn't come and a show without episodes all end
    // here, before the navigation state is touched. A late answer therefore can't overwrite what a
    // newer press has chosen.
    const latest = show !== 'overtaken' && episodeOf(show, episodeId)
    if (!latest) return false
    const { details, episode, index } = latest
    // `index` counts newest first, while the details page needs the delivered order;
    // `navigateToEpisodeDetails` works it out again from the episode.
    if (to === 'details') this.navigateToEpisodeDetails(details, episode, index)
    else {
      this.setEpisodeFromCardNav(details, episode, index)
      this.open(to)
    }
    return true
  }

  override navigateToLatest(show: LatestItem, _styling: PressStyling, { play = false, mini = false }): void {
    const episodeId = getLatestEntry(show)?._id
    // The mini player wins if both are asked for. Undefined means that the press wants details,
    // not playback.
    const mode = mini ? 'mini' : play ? 'player' : undefined
    const { screens } = appStore.getState().application
    // The order of the cases matters: without an entry there is no episode to follow, and the
    // network has to be ruled out before `followEpisode`, which fetches. Online, playing doesn't
    // depend on the episode screen; only a press for details falls back to the show's page without
    // it.
    if (!episodeId) this.navigateToDetails(show)
    else if (!deviceStore.getState().isConnectedToNetwork) this.followOffline(show, episodeId, mode)
    else if (mode || hasPodcastEpisodeScreen(screens)) void this.followEpisode(show._id, episodeId, mode ?? 'details')
    else this.navigateToDetails(show)
  }

  // Only a downloaded episode can play, and what is known of its show must do.
  private followOffline(show: ContentItem, episodeId: string, mode: 'player' | 'mini' | undefined): void {
    // The item of the navigation state needn't be this show, so the search for the episode below
    // decides whether it will do.
    const known = this.getFlatList().get(show._id) ?? this.getNavState().item
    const episode = known?.episodes?.find(({ _id }) => _id === episodeId)
    if (!mode || !isCached(episodeId) || !known || !episode) this.navigateToDetails(show)
    else {
      beginMiniPlayerPress()
      // Plays from `known` and not from `show`, since that is where the episode was found. The 0
      // is only a fallback, as the episode is given.
      this.setEpisodeFromCardNav(known, episode, 0)
      this.open(mode)
    }
  }

  /**
   * `itemIndex` is the show's place in its list, not an episode's: the newest episode is what
   * plays. With `navigate` false only the navigation state is made ready.
   */
  playByIndex(show: ContentItem, itemIndex: number, navigate = true): void {
    this.setDirectPlayNav(show)
    this.setNavState({ itemIndex })
    if (navigate) this.open('player')
  }

  // The index counts in the episodes as they were delivered.
  playFromDownloads(show: ContentItem, episodeIndex = 0): void {
    // The list holds this show alone, so its place is 0 whatever category was open before.
    this.setNavState({ itemIndex: 0, itemList: [show] })
    // The episode is picked in the delivered order and handed on as an object, which
    // `setEpisodeFromCardNav` then places in the sorted list. An index beyond the end gives no
    // episode, and the newest plays.
    this.playEpisodeFromCard(show, show.episodes?.[episodeIndex], 0)
  }
}

export const podcastAdapter = new PodcastAdapter()
