// A second device that is paired with this run of the application at the service that takes bug reports.
import { getGlobals } from '../../../app/deployment/globals'
import { createStore } from '../../../app/stores/createStore'
import { asText, isPlainObject } from '../../../schemas/values'
import { bugService, post } from '../reportServices'

type Companion = {
  session?: string
  state: 'waiting' | 'paired'
  /** The address that the other device opens. */
  pairUrl?: string
}

export const companionStore = createStore<Companion>(() => ({ state: 'waiting' }))

const ASK_AGAIN_MS = 2000

/** Opens the session, or hears how it stands. Without a service nothing ever changes. */
async function ask(): Promise<void> {
  const service = bugService()
  if (!service) return
  const { session } = companionStore.getState()
  const { AppName: app, App_Version: version } = getGlobals()
  const answer = await post(service, '/sessions', { key: service.key, app, version, session })
  if (!isPlainObject(answer)) return
  const pairUrl = asText(answer.pairUrl)
  companionStore.setState({
    session: asText(answer.session),
    // It is shown as it came, but only as something that a browser opens as a page.
    pairUrl: pairUrl && /^https?:/.test(pairUrl) ? pairUrl : undefined,
    state: answer.state === 'paired' ? 'paired' : 'waiting',
  })
}

/** Follows the pairing until the returned function is called. The session itself stays. */
export function startPairing(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isFollowed = true
  const step = async () => {
    await ask().catch(() => {})
    if (isFollowed && companionStore.getState().state !== 'paired') timer = setTimeout(step, ASK_AGAIN_MS)
  }
  void step()
  return () => {
    isFollowed = false
    clearTimeout(timer)
  }
}
