// The adapter of podcasts, which passes the episodes to the player newest first.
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

  protected select(show: ContentItem): void {
    this.setNavState({ item: show })
  }

  override navigateToDetailsFromPlayer(show: ContentItem, itemIndex = 0): void {
    const itemList = this.getHydratedBundles().categories[this.getNavState().categoryIndex]?.items ?? []
    this.setNavState({ itemList, itemIndex })
    super.navigateToDetailsFromPlayer(show)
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

  override playSubItem(episode: PodcastEpisode | undefined, index: number): void {
    const { item } = this.getNavState()
    if (item && episode) this.playEpisodeFromCard(item, episode, index)
  }

  navigateToEpisodeDetails(show: ContentItem, episode: PodcastEpisode, index: number): void {
    const episodeIndex = resolveSubItemIndex(show.episodes, episode, index)
    this.setNavState({ item: show, subItems: show.episodes ?? [], subItemIndex: episodeIndex, subItem: episode })
    Navigation.push(ScreenNames.Podcast_Episode, { contentId: show._id, episodeIndex })
  }

  // `onUnavailable` is called if the show can't be loaded or has no episodes, unless the press was cancelled meanwhile.
  async openEpisode(showId: string, episodeId: string, target: PressTarget, onUnavailable = () => {}): Promise<void> {
    const show = await this.fetchForPress(showId, target === 'mini')
    if (show === 'overtaken') return
    const latest = findEpisode(show, episodeId)
    if (!latest) return onUnavailable()
    const { details, episode, index } = latest
    if (target === 'details') return this.navigateToEpisodeDetails(details, episode, index)
    this.setEpisodeFromCardNav(details, episode, index)
    this.open(target)
  }

  override navigateToLatest(show: ItemWithLatestEntry, target: PressTarget): void {
    const episodeId = getLatestEntry(show)?._id
    const openDetails = () => this.navigateToDetails(show)
    if (episodeId && this.canOpenEpisode(episodeId, target))
      void this.openEpisode(show._id, episodeId, target, openDetails)
    else openDetails()
  }

  // Without a connection, an episode can play if it is downloaded.
  private canOpenEpisode(episodeId: string, target: PressTarget): boolean {
    if (!deviceStore.getState().isConnectedToNetwork) return target !== 'details' && isCached(episodeId)
    return target !== 'details' || hasPodcastEpisodeScreen(appStore.getState().application.screens)
  }
}

export const podcastAdapter = new PodcastAdapter()
