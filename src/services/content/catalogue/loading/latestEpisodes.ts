// Loads the newest unit of each title of a type, such as the newest episode of each podcast.
import { contentTypeToNavKey, getTypeConfig } from '../../../../base/app/items/contentTypes'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { coerce } from '../../../../base/schemas/coerce'
import { type LatestEntry, LatestResponseEntrySchema } from '../../../../base/schemas/latest'
import { type PlainObject, recordsOf } from '../../../../base/schemas/values'
import { deploymentFileUrl } from '../../deploymentFileUrl'
import { fetchJsonClassified } from '../../fetchJson'
import { createRequestDeduper } from '../../requestDeduper'

// The newest unit of each title, by the title's id.
type LatestMap = ReadonlyMap<string, LatestEntry>

const dedupe = createRequestDeduper<LatestMap | null>()

export async function getLatestMap(type: string): Promise<LatestMap | null> {
  const cached = contentStore.getState().latestEpisodes.get(type)
  if (cached?.size) return cached
  return contentTypeToNavKey.has(type) ? dedupe(type, () => loadLatestMap(type)) : null
}

async function loadLatestMap(type: string): Promise<LatestMap | null> {
  const file = await fetchJsonClassified(deploymentFileUrl(getTypeConfig(type).contentKey, 'latest', 'latest.json'), {
    retries: 0,
  })
  const latest = new Map(recordsOf(file.kind === 'ok' ? file.json : undefined).flatMap(readEntry))
  if (latest.size === 0) return null
  contentStore.getState().setLatestEpisodes(type, latest)
  return latest
}

// An invalid entry is left out without affecting the others.
function readEntry(received: PlainObject): [string, LatestEntry][] {
  const { id, latest } = coerce(LatestResponseEntrySchema, received) as { id?: string; latest?: LatestEntry }
  return id !== undefined && latest?.name !== undefined ? [[id, latest]] : []
}

export async function fetchPodcastLatestEpisodes(): Promise<void> {
  await getLatestMap('Podcasts')
}

/** Loads the cached files again. */
export async function refreshLatestEpisodes(): Promise<void> {
  const cachedTypes = [...contentStore.getState().latestEpisodes.keys()]
  await Promise.all(cachedTypes.map(type => dedupe(type, () => loadLatestMap(type))))
}
