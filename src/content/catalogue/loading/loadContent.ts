// Loads everything that the menus call for.
import { hasContentAdapter } from '../../../app/items/contentAdapters'
import type { ContentTypeName } from '../../../schemas/contentItem'
import { fetchEpgBundles } from '../../guide/epgBundles'
import { filterMenus, typesToLoad } from '../menus'
import { loadProviders } from '../providerLogos'
import { fetchActorBundles } from './actorBundles'
import { fetchContentBundles } from './contentBundles'
import { fetchPodcastLatestEpisodes, refreshLatestEpisodes } from './latestEpisodes'
import { beginOrResumeLoad, markLoadFinished } from './unfinishedLoad'

/**
 * Waits for all loads. Gives true when every one is complete; whatever did load can be used either way. After a load that
 * was not, only what is missing is asked for, unless a viewer wants all of it `anew`.
 */
export async function loadContent(isAnew = false): Promise<boolean> {
  const arrived = beginOrResumeLoad(isAnew)
  const goesOn = arrived.size > 0
  const types = typesToLoad().filter(hasContentAdapter)
  const has = (type: ContentTypeName) => types.includes(type)
  const loads = types.map(type => fetchContentBundles({ type, arrived }))
  loads.push(fetchActorBundles((['Series', 'Movies'] as const).filter(has), arrived))
  if (has('Channels')) loads.push(fetchEpgBundles({ type: 'channels', isMissingOnly: goesOn }))
  if (has('Radios')) loads.push(fetchEpgBundles({ type: 'radio', isMissingOnly: goesOn }))
  const extras = goesOn ? [] : [refreshLatestEpisodes(), has('Podcasts') && fetchPodcastLatestEpisodes()]
  if (!arrived.has('providers')) extras.push(loadProviders(arrived))

  const [results] = await Promise.all([Promise.all(loads), Promise.all(extras)])
  filterMenus()
  const isComplete = results.every(Boolean)
  if (isComplete) markLoadFinished(arrived)
  return isComplete
}
