// The people of films and series.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import { type PlainObject, recordsOf } from '../../../schemas/values'
import { deploymentFile } from '../../deploymentFile'
import { fetchJsonClassified, isFinal } from '../../fetchJson'
import { entitledBundles, watchSession } from './entitlement'
import { readInParts } from './parseInParts'

type ActorsType = 'Movies' | 'Series'

const readActors = (response: Response) => readInParts(response, () => 1)

/** Replaces the people of all types at once. Gives false when a file couldn't be loaded. */
export async function fetchActorBundles(types: ActorsType[]): Promise<boolean> {
  // Called before the first wait, so that the session it compares with is the one in which the
  // load began.
  const isSameSession = watchSession()
  const files = await Promise.all(types.flatMap(actorFiles))
  // A file that loads but holds no list makes the load incomplete, while a failure that isFinal
  // accepts does not. Without any files this is true, and the people in the store are then
  // replaced by an empty list.
  const complete = files.every(file => (file.kind === 'ok' ? Array.isArray(file.json) : isFinal(file)))
  const actors: PlainObject[] = files.flatMap(file => (file.kind === 'ok' ? recordsOf(file.json) : []))
  // An incomplete load may fill an empty store but never replaces people already there: if one of
  // three files fails, the other two count only when nobody was listed yet.
  if (isSameSession() && (complete || contentStore.getState().actors.length === 0)) contentStore.setState({ actors })
  return complete
}

function actorFiles(type: ActorsType) {
  const { contentKey } = CONTENT_TYPE_CONFIG[type]
  const { own, upsell } = entitledBundles(contentKey)
  return [...own, ...upsell].map(id =>
    fetchJsonClassified(deploymentFile(contentKey, 'actors', `${id}_bundle_actors.json`), {
      retries: 0,
      read: readActors,
    }),
  )
}
