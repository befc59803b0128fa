// The adapter of podcasts. The player gets the episodes sorted newest first, but the route of an episode's details page
// has the episode's index in the show's file.
import type { AdapterUiConfig, ItemWithLatestEntry, PressTarget } from '../../../../base/app/items/adapterTypes'
import { Navigation } from '../../../../base/app/routes/navigation'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { appStore } from '../../../../base/app/stores/appStore'
import { deviceStore } from '../../../../base/app/stores/deviceStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { isCached } from '../../../downloads/cachedItems'
import { getLatestEntry } from '../../playback/latestEntry'
import { CollectionAdapter } from './collectionAdapter'
import { hasPodcastEpisodeScreen } from './podcastEpisodeScreen'
import { resolveSubItemIndex, sortEpisodesNewestFirst } from './subItems'

export type PodcastEpisode = NonNullable<ContentItem['episodes']>[number]

type FoundEpisode = { details: ContentItem; episode: PodcastEpisode; index: number }

// The requested episode, or the newest one if the show doesn't have it.
function findEpisode(details: ContentItem | undefined, episodeId: string): FoundEpisode | null {
  const episodes = sortEpisodesNewestFirst(details?.episodes)
  const index = resolveSubItemIndex(episodes, { _id: episodeId })
  const episode = episodes?.[index]
  return details && episode ? { details, episode, index } : null
}

class PodcastAdapter extends CollectionAdapter<'Podcasts'> {
  readonly type = 'Podcasts'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    mixedTileShape: 'Square',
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
    const itemList = this.getHydratedBundles().categories[this.getNavState().categoryIndex]?.items ?? []
    this.setNavState({ item: show, itemList, itemIndex })
    this.openDetails(replace)
  }

  override navigateToDetailsFromPlayer(show: ContentItem, index = 0): void {
    this.detailsWithIndex(show, index, true)
  }

  setDirectPlayNav(show: ContentItem): void {
    this.setEpisodeFromCardNav(show, undefined, 0)
  }

  // Selects an episode of a show, by default the newest.
  setEpisodeFromCardNav(show: ContentItem, episode: PodcastEpisode | undefined, index: number): void {
    const subItems = sortEpisodesNewestFirst(show.episodes) ?? []
    const subItemIndex = episode ? resolveSubItemIndex(subItems, episode, index) : 0
    const item = { ...show, episodes: subItems } as ContentItem
    this.setNavState({ item, subItems, subItemIndex, subItem: episode ?? subItems[0] })
  }

  playEpisodeFromCard(show: ContentItem, episode: PodcastEpisode | undefined, index: number): void {
    this.setEpisodeFromCardNav(show, episode, index)
    this.open('player')
  }

  // Plays an episode of the open show.
  playEpisode(episode: PodcastEpisode, index: number): void {
    const { item } = this.getNavState()
    if (item) this.playEpisodeFromCard(item, episode, index)
  }

  override playSubItem(episode: PodcastEpisode | undefined, index: number): void {
    if (episode) this.playEpisode(episode, index)
  }

  navigateToEpisodeDetails(show: ContentItem, episode: PodcastEpisode, index: number): void {
    const episodeIndex = resolveSubItemIndex(show.episodes, episode, index)
    this.setNavState({ item: show, subItems: show.episodes ?? [], subItemIndex: episodeIndex, subItem: episode })
    Navigation.push(ScreenNames.Podcast_Episode, { contentId: show._id, episodeIndex })
  }

  async resolveLatestEpisode(showId: string, episodeId: string): Promise<FoundEpisode | null> {
    return findEpisode(await this.fetchDetails(showId), episodeId)
  }

  // This method and the next two return whether the press opened anything.
  playLatestFromCard(showId: string, episodeId: string): Promise<boolean> {
    return this.openEpisode(showId, episodeId, 'player')
  }

  openLatestInMiniPlayer(showId: string, episodeId: string): Promise<boolean> {
    return this.openEpisode(showId, episodeId, 'mini')
  }

  openLatestEpisodeDetails(showId: string, episodeId: string): Promise<boolean> {
    return this.openEpisode(showId, episodeId, 'details')
  }

  // `onUnavailable` is called if the show can't be loaded or has no episodes, unless the press was superseded
  // meanwhile.
  private async openEpisode(
    showId: string,
    episodeId: string,
    target: PressTarget,
    onUnavailable = () => {},
  ): Promise<boolean> {
    const show = await this.fetchForPress(showId, target === 'mini')
    if (show === 'overtaken') return false
    const latest = findEpisode(show, episodeId)
    if (!latest) {
      onUnavailable()
      return false
    }
    const { details, episode, index } = latest
    if (target === 'details') this.navigateToEpisodeDetails(details, episode, index)
    else {
      this.setEpisodeFromCardNav(details, episode, index)
      this.open(target)
    }
    return true
  }

  override navigateToLatest(show: ItemWithLatestEntry, target: PressTarget): void {
    const episodeId = getLatestEntry(show)?._id
    const openDetails = () => this.navigateToDetails(show)
    if (episodeId && this.canOpenEpisode(episodeId, target))
      void this.openEpisode(show._id, episodeId, target, openDetails)
    else openDetails()
  }

  // Without a connection, only downloaded episodes can play.
  private canOpenEpisode(episodeId: string, target: PressTarget): boolean {
    if (!deviceStore.getState().isConnectedToNetwork) return target !== 'details' && isCached(episodeId)
    return target !== 'details' || hasPodcastEpisodeScreen(appStore.getState().application.screens)
  }
}

export const podcastAdapter = new PodcastAdapter()
