// Loads the items of a rail from the source that its descriptor names.
import { isPhone } from '../../../base/app/device/platform'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { launcher } from '../../../base/host/launcher'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { fetchAssignedList, fetchContentList, isMixedListType } from '../../../services/content/catalogue/contentLists'
import { getLatestMap } from '../../../services/content/catalogue/loading/latestEpisodes'
import { buildProviderRailItems } from '../../../services/content/catalogue/providerRails'
import { fetchRelatedContent } from '../../../services/content/catalogue/relatedContent'
import { fetchPopularSearches } from '../../../services/content/catalogue/search/popularSearches'
import type { DownloadTask } from '../../../services/downloads/registry'
import { injectSeedTitle } from '../../../services/profiles/watchSeed'
import { listTypeOf, RailSource } from '../elements'
import { getTitle } from '../frame/railHeaderLines'
import { type AppItem, type RailEntries, withRailHeadButtons } from './entries'
import { buildLatestRailItems } from './latestItems'
import { filterPeopleWithContent } from './people'
import { viewerListOf } from './viewerLists'

/** Without `data`, the rail may load its items itself. */
export type RailContent = { data?: RailEntries; dynamicTitle?: string }

/** `contentId` is the id of the item that the page is about, or empty. */
export type RailPageContext = { contentId: string; downloads: readonly DownloadTask[] }

export async function resolveRail(
  railType: string,
  styling: RailDescriptor,
  page: RailPageContext,
): Promise<RailContent> {
  const source = styling.content?.type
  const type = listTypeOf(styling)
  const unlessSearch = (data: RailEntries | undefined) => (source === 'Search' ? {} : { data })

  // The sequence matters: some sources take precedence over the kind of tile.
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
      return withHeadButtons(
        styling,
        await fetchContentList(type, listIdOf(styling), { includeSubItems: isMixedListType(type) }),
      )
    case RailSource.LatestEpisodes: {
      const [items, latest] = await Promise.all([fetchContentList(type, listIdOf(styling)), getLatestMap(type)])
      return withHeadButtons(styling, latest ? buildLatestRailItems(items, latest) : [])
    }
    case RailSource.PopularSearches:
      return withHeadButtons(styling, await fetchPopularSearches(type))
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

const tasteRails = () => import('../../../services/profiles/taste/recommended')

const isConnected = () => deviceStore.getState().isConnectedToNetwork
const listIdOf = ({ content }: RailDescriptor) => content?.list?.list ?? ''

// On phones, the button for the overview page isn't among the items, because it is in the rail's header.
const withHeadButtons = ({ content }: RailDescriptor, items: RailEntries): RailContent => ({
  data: withRailHeadButtons(items, {
    hasMoreButton: Boolean(content?.list?.enable_overview) && !isPhone(),
    showEpgBlock: Boolean(content?.show_epg_block),
    contentType: content?.type,
  }),
})

async function downloadsOf(type: string, tasks: readonly DownloadTask[]): Promise<RailEntries> {
  if (tasks.length === 0) return []
  const rails = await import('../../../services/downloads/rails')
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
