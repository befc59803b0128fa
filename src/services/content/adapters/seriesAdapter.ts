// The adapter of series. `play` opens the details of a series.
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import type { ItemWithLatestEntry, PressTarget, SubItemOptions } from '../../../base/app/items/adapterTypes'
import { customerCountry } from '../../../base/app/items/ageRating'
import { isReleased } from '../../../base/app/items/releaseWindow'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentNavigation } from '../../../base/app/stores/contentNavigation'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { isCached } from '../../downloads/cachedItems'
import { findChildIndexByIdOrNumber, getLatestEntry } from '../playback/latestEntry'
import { awaitUnlessSuperseded } from '../playback/miniPlayerPress'
import { buildSeriesQueue } from '../playback/queueBuilders'
import { BaseContentAdapter } from './baseContentAdapter'
import { stampSeriesSubItems } from './subItemStamps'

type Season = ContentNavigation['seriesNav']['seasons'][number]
type Episode = ContentNavigation['seriesNav']['subItems'][number]

type EpisodePlay = {
  episode: Episode
  episodeIndex: number
  // The season's episodes.
  episodeList: Episode[]
  seasonIndex: number
  season: Season
  startType?: string
  // By default, the series in the navigation state.
  series?: ContentItem
}

export class SeriesAdapter extends BaseContentAdapter<'Series'> {
  readonly type = 'Series'
  readonly uiConfig = {
    ...this.baseUIConfig,
    castoolaAdType: 'v',
    ppvDisplayName: 'Series',
  } as const

  override async fetchDetails(id: string): Promise<ContentItem | undefined> {
    const series = await super.fetchDetails(id)
    return series && filterSeriesSeasons(series, serviceTimeSeconds(), customerCountry())
  }

  navigateToDetails(item: ContentItem): void {
    Navigation.push(this.detailsRoute, { contentId: item._id })
  }

  play(item: ContentItem): void {
    this.navigateToDetails(item)
  }

  playEpisode(play: EpisodePlay): void {
    const { episode, episodeIndex, episodeList, seasonIndex, season, startType } = play
    const series = play.series ?? this.getNavState().item
    this.setNavState({
      seasonCategoryIndex: seasonIndex,
      season,
      subItems: episodeList,
      subItem: episode,
      subItemIndex: episodeIndex,
      ...(series && { item: series, queue: buildSeriesQueue(series, episode._id) }),
    })
    this.navigateToPlayer(startType ? { startType } : undefined)
  }

  override playSubItem(subItem: Episode | undefined, episodeIndex: number, options: SubItemOptions = {}): void {
    const { item: series, seasonCategoryIndex } = this.getNavState()
    const { seasonIndex = seasonCategoryIndex, startType } = options
    const season = series?.seasons?.[seasonIndex]
    const episodeList = season?.episodes ?? []
    const episode = subItem ?? episodeList[episodeIndex]
    if (season && episode) this.playEpisode({ episode, episodeIndex, episodeList, seasonIndex, season, startType })
  }

  // Opens or plays the newest episode. If it can't be found, the details of the series open.
  override async navigateToLatest(item: ItemWithLatestEntry, target: PressTarget): Promise<void> {
    const plays = target === 'player'
    const latestId = getLatestEntry(item)?._id
    const series = latestId
      ? await awaitUnlessSuperseded(this.withSeasons(item, plays && isCached(latestId)))
      : undefined
    if (series === 'overtaken') return

    const stamped = series && stampSeriesSubItems(series)
    const indexIn = ({ episodes }: Season) => findChildIndexByIdOrNumber(episodes, { id: latestId })
    const seasonIndex = stamped?.seasons?.findIndex(season => indexIn(season) >= 0) ?? -1
    const season = stamped?.seasons?.[seasonIndex]
    if (!season) return this.navigateToDetails(item)

    const episodeIndex = indexIn(season)
    const episodeList = season.episodes ?? []
    const episode = episodeList[episodeIndex]!
    if (plays) this.playEpisode({ episode, episodeIndex, episodeList, seasonIndex, season, series: stamped })
    else Navigation.push(this.detailsRoute, { contentId: item._id, seasonId: season._id, episodeId: latestId })
  }

  // Loads the series with its seasons. Offline, that only happens for a downloaded episode, whose series is stored on
  // the device.
  private async withSeasons(item: ContentItem, playsOffline: boolean): Promise<ContentItem | undefined> {
    return deviceStore.getState().isConnectedToNetwork || playsOffline ? this.fetchDetails(item._id) : undefined
  }
}

/** Leaves out the seasons that aren't released in `country`. `now` in unix seconds. */
export function filterSeriesSeasons(series: ContentItem, now: number, country: string | undefined): ContentItem {
  const { seasons } = series
  if (!seasons?.length) return series
  return { ...series, seasons: seasons.filter(season => isReleased(season, now, country)) } as ContentItem
}
