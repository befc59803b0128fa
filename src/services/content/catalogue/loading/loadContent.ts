// Loads the catalogue for the descriptor's menus.
import { OFFLINE_FALLBACK_MS } from '../../../../base/app/constants'
import { hasContentAdapter } from '../../../../base/app/items/contentAdapters'
import { withTimeout } from '../../../../base/app/requests/withTimeout'
import type { ContentTypeName } from '../../../../base/schemas/contentItem'
import { loadGuideWithCatalogue } from '../../guide/epgBundles'
import { filterMenus, typesToLoad } from '../menus'
import { loadProviders } from '../providerLogos'
import { fetchActorBundles } from './actorBundles'
import { fetchContentBundles } from './contentBundles'
import { fetchPodcastLatestEpisodes, refreshLatestEpisodes } from './latestEpisodes'
import { beginOrResumeLoad, markLoadFinished } from './unfinishedLoad'

/**
 * Returns false if a retry may load more items or actors. With `isFullReload`, files that an unfinished load has
 * received are requested again, too.
 */
export async function loadContent(isFullReload = false): Promise<boolean> {
  const loadedFiles = beginOrResumeLoad(isFullReload)
  const isResumed = loadedFiles.size > 0
  const types = typesToLoad().filter(hasContentAdapter)
  const has = (type: ContentTypeName) => types.includes(type)
  const loads = types.map(type => fetchContentBundles({ type, loadedFiles }))
  loads.push(fetchActorBundles((['Series', 'Movies'] as const).filter(has), loadedFiles))
  // Heroes lack their channels until the guide has loaded, but a guide that doesn't respond must not hold up a start.
  const guide = withTimeout(loadGuideWithCatalogue(isResumed), OFFLINE_FALLBACK_MS)
  const extras = isResumed ? [] : [refreshLatestEpisodes(), has('Podcasts') && fetchPodcastLatestEpisodes()]
  if (!loadedFiles.has('providers')) extras.push(loadProviders(loadedFiles))

  const [results] = await Promise.all([Promise.all(loads), Promise.all(extras), guide])
  filterMenus()
  const isComplete = results.every(Boolean)
  if (isComplete) markLoadFinished(loadedFiles)
  return isComplete
}
