// Loads everything that the menus call for.
import { hasContentAdapter } from '../../../app/items/contentAdapters'
import type { ContentTypeName } from '../../../schemas/contentItem'
import { fetchEpgBundles } from '../../guide/epgBundles'
import { filterMenus, typesToLoad } from '../menus'
import { loadProviders } from '../providerLogos'
import { fetchActorBundles } from './actorBundles'
import { fetchContentBundles } from './contentBundles'
import { fetchPodcastLatestEpisodes, renewLatestEpisodes } from './latestEpisodes'

/** Waits for all loads. Gives true when every one is complete; whatever did load can be used either way. */
export async function loadContent(): Promise<boolean> {
  const types = typesToLoad().filter(hasContentAdapter)
  const has = (type: ContentTypeName) => types.includes(type)
  const loads = types.map(type => fetchContentBundles({ type }))
  loads.push(fetchActorBundles((['Series', 'Movies'] as const).filter(has)))
  if (has('Channels')) loads.push(fetchEpgBundles({ type: 'channels' }))
  if (has('Radios')) loads.push(fetchEpgBundles({ type: 'radio' }))
  const extras = [loadProviders(), renewLatestEpisodes()]
  if (has('Podcasts')) extras.push(fetchPodcastLatestEpisodes())

  const [results] = await Promise.all([Promise.all(loads), Promise.all(extras)])
  filterMenus()
  return results.every(Boolean)
}
