// Gives one rail its items, from the source that its record names.
import { isPhone } from '../../app/device/platform'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { fetchAssignedList, fetchContentList, isMixedListType } from '../../content/catalogue/contentLists'
import { getLatestMap } from '../../content/catalogue/loading/latestEpisodes'
import { buildProviderRailItems } from '../../content/catalogue/providerRails'
import { fetchRelatedContent } from '../../content/catalogue/relatedContent'
import { fetchPopularSearches } from '../../content/catalogue/search/popularSearches'
import type { DownloadTask } from '../../downloads/service/registry'
import { launcher } from '../../host/launcher'
import { injectSeedTitle } from '../../profiles/service/watchSeed'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getTitle } from '../frame/railHeaderLines'
import { listTypeOf, RailSource } from '../railElements'
import { type AppItem, type RailEntries, withRailHeadButtons } from './entries'
import { buildLatestRailItems } from './latestItems'
import { filterPeopleWithContent } from './people'
import { viewerListOf } from './viewerLists'

/** No `data` is not the same as no items: such a rail stays on its page, and may fill itself. */
export type RailContent = { data?: RailEntries; dynamicTitle?: string }

/** `contentId`: the item that the page is about. */
export type RailPageContext = { contentId: string; downloads: readonly DownloadTask[] }

export async function resolveRail(
  railType: string,
  styling: RailDescriptor,
  page: RailPageContext,
): Promise<RailContent> {
  const source = styling.content?.type
  const type = listTypeOf(styling)
  const unlessSearch = (data: RailEntries | undefined) => (source === 'Search' ? {} : { data })

  // The order counts: some sources come before the kind of the tiles, most after it.
  if (railType === 'ContributorCard') return unlessSearch(styling.contributors)
  const viewerList = viewerListOf(styling)
  if (viewerList) return { data: viewerList.read(styling, page.contentId) }
  if (source === RailSource.Downloads) return { data: await downloadsOf(type, page.downloads) }
  if (railType === 'Actor') return unlessSearch(styling.actors)
  if (railType === 'Contributor') return unlessSearch(filterPeopleWithContent(styling.contributors))
  if (source === RailSource.ContributorDetails) return { data: [] }
  if (source === RailSource.ProviderList) {
    return { data: buildProviderRailItems(styling.content?.list?.providers, contentStore.getState().providerLogos) }
  }
  if (railType === 'GridList')
    return source === 'Search' ? {} : { data: await fetchAssignedList(type, listIdOf(styling)) }
  return fromSource(styling, page)
}

async function fromSource(styling: RailDescriptor, page: RailPageContext): Promise<RailContent> {
  const type = listTypeOf(styling)
  switch (styling.content?.type) {
    case RailSource.ContentList:
      return headed(
        styling,
        await fetchContentList(type, listIdOf(styling), { includeSubItems: isMixedListType(type) }),
      )
    case RailSource.LatestEpisodes: {
      const [items, latest] = await Promise.all([fetchContentList(type, listIdOf(styling)), getLatestMap(type)])
      return headed(styling, latest ? buildLatestRailItems(items, latest) : [])
    }
    case RailSource.PopularSearches:
      return headed(styling, await fetchPopularSearches(type))
    case RailSource.AppsAndroidTV:
      return { data: await installedApps() }
    case RailSource.Recommended:
      return isConnected() ? { data: await (await tasteRails()).getRecommendedContentByType(type) } : {}
    case RailSource.BecauseYouWatched: {
      if (!isConnected()) return {}
      const seed = { contentType: type, contentId: page.contentId }
      return { data: await (await tasteRails()).getWatchlistRecommendations(seed) }
    }
    case RailSource.RelatedContent:
      return isConnected() ? related(styling) : {}
    default:
      return {}
  }
}

const tasteRails = () => import('../../profiles/service/taste/recommended')

const isConnected = () => deviceStore.getState().isConnectedToNetwork
const listIdOf = ({ content }: RailDescriptor) => content?.list?.list ?? ''

// A phone has these buttons beside the rail's title.
const headed = ({ content }: RailDescriptor, items: RailEntries): RailContent => ({
  data: withRailHeadButtons(items, {
    hasMoreButton: Boolean(content?.list?.enable_overview) && !isPhone(),
    showEpgBlock: Boolean(content?.show_epg_block),
    contentType: content?.type,
  }),
})

async function downloadsOf(type: string, tasks: readonly DownloadTask[]): Promise<RailEntries> {
  if (tasks.length === 0) return []
  const rails = await import('../../downloads/service/downloadRails')
  return type === 'Playlists'
    ? rails.formatPlaylistDownloads(isConnected())
    : rails.formatDownloadsByContentType(tasks, type, isConnected())
}

const installedApps = async (): Promise<AppItem[]> =>
  (await launcher.installedApps()).map(app => ({
    name: app.label,
    images: { widescreen: app.banner, square: app.icon },
    color: app.accentColor,
    package: app.packageName,
  }))

async function related(styling: RailDescriptor): Promise<RailContent> {
  const { items, seedTitle } = await fetchRelatedContent(listTypeOf(styling))
  const title = getTitle(styling)
  return { data: items, dynamicTitle: seedTitle && title ? injectSeedTitle(title, seedTitle) : undefined }
}
