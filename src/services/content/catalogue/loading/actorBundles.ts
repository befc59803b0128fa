import { elapsedTimeMs } from '../../../../base/app/clocks/deviceClock'
import { CONTENT_TYPE_CONFIG } from '../../../../base/app/items/contentTypes'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { type PlainObject, recordsOf } from '../../../../base/schemas/values'
import { deploymentFileUrl } from '../../deploymentFileUrl'
import { fetchJsonClassified, isFinalResponse } from '../../fetchJson'
import { createSessionGuard, ownAndUpsellBundles } from './entitlement'
import { readJsonInSlices } from './parseJsonInSlices'
import type { LoadedFiles } from './unfinishedLoad'

type ActorsType = 'Movies' | 'Series'

const readActors = (response: Response) => readJsonInSlices(response, () => 1)

/** Returns false if a retry may load more actors. */
export async function fetchActorBundles(types: ActorsType[], loadedFiles: LoadedFiles): Promise<boolean> {
  const isSameSession = createSessionGuard()
  const loadOnce = async (url: string): Promise<unknown> => loadedFiles.get(url)?.json ?? load(url, loadedFiles)
  const files = await Promise.all(types.flatMap(fileUrlsOf).map(loadOnce))
  const complete = !files.includes(undefined)
  const actors: PlainObject[] = files.flatMap(records => recordsOf(records))
  if (isSameSession() && (complete || contentStore.getState().actors.length === 0)) contentStore.setState({ actors })
  return complete
}

function fileUrlsOf(type: ActorsType): string[] {
  const { contentKey } = CONTENT_TYPE_CONFIG[type]
  const { own, upsell } = ownAndUpsellBundles(contentKey)
  return [...own, ...upsell].map(id => deploymentFileUrl(contentKey, 'actors', `${id}_bundle_actors.json`))
}

async function load(url: string, loadedFiles: LoadedFiles): Promise<PlainObject[] | undefined> {
  const file = await fetchJsonClassified(url, { retries: 0, read: readActors })
  if (file.kind === 'ok' ? !Array.isArray(file.json) : !isFinalResponse(file)) return undefined
  const records = file.kind === 'ok' ? recordsOf(file.json) : []
  loadedFiles.set(url, { at: elapsedTimeMs(), json: records })
  return records
}
