// Which episode is the newest of each series or podcast. A file is read once, and again only if it gave nothing, or when
// the catalogue is renewed.
import { contentTypeToNavKey, getTypeConfig } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import { coerce } from '../../../schemas/coerce'
import { type LatestEntry, LatestResponseEntrySchema } from '../../../schemas/latest'
import { type PlainObject, recordsOf } from '../../../schemas/values'
import { dedupeRequests } from '../../dedupeRequests'
import { deploymentFile } from '../../deploymentFile'
import { fetchJsonClassified } from '../../fetchJson'

// By item id.
type LatestMap = ReadonlyMap<string, LatestEntry>

const shared = dedupeRequests<LatestMap | null>()

export async function getLatestMap(type: string): Promise<LatestMap | null> {
  const known = contentStore.getState().latestEpisodes.get(type)
  if (known?.size) return known
  return contentTypeToNavKey.has(type) ? shared(type, () => loadLatestMap(type)) : null
}

async function loadLatestMap(type: string): Promise<LatestMap | null> {
  const file = await fetchJsonClassified(deploymentFile(getTypeConfig(type).contentKey, 'latest', 'latest.json'), {
    retries: 0,
  })
  const latest = new Map(recordsOf(file.kind === 'ok' ? file.json : undefined).flatMap(readEntry))
  if (latest.size === 0) return null
  contentStore.getState().setLatestEpisodes(type, latest)
  return latest
}

// One entry that doesn't read costs only its own show the newest episode.
function readEntry(received: PlainObject): [string, LatestEntry][] {
  const { id, latest } = coerce(LatestResponseEntrySchema, received) as { id?: string; latest?: LatestEntry }
  return id !== undefined && latest?.name !== undefined ? [[id, latest]] : []
}

export async function fetchPodcastLatestEpisodes(): Promise<void> {
  await getLatestMap('Podcasts')
}

/** What is known already may have grown old. */
export async function refreshLatestEpisodes(): Promise<void> {
  const known = [...contentStore.getState().latestEpisodes.keys()]
  await Promise.all(known.map(type => shared(type, () => loadLatestMap(type))))
}
