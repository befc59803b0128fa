// Pairs a second device with this session of the application, through the service for bug reports.
import { getGlobals } from '../../../base/app/deployment/globals'
import { createStore } from '../../../base/app/stores/createStore'
import { asText, isPlainObject } from '../../../base/schemas/values'
import { bugService, postReport } from '../reportServices'

type Companion = {
  session?: string
  state: 'waiting' | 'paired'
  /** The URL that the other device opens. */
  pairUrl?: string
}

export const companionStore = createStore<Companion>(() => ({ state: 'waiting' }))

const POLL_INTERVAL_MS = 2000

/** Starts the session, or requests its state. */
async function updateSession(): Promise<void> {
  const service = bugService()
  if (!service) return
  const { session } = companionStore.getState()
  const { AppName: app, App_Version: version } = getGlobals()
  const response = await postReport(service, '/sessions', { key: service.key, app, version, session })
  if (!isPlainObject(response)) return
  const pairUrl = asText(response.pairUrl)
  companionStore.setState({
    session: asText(response.session),
    // The tester opens this URL, which has to be a web address.
    pairUrl: pairUrl && /^https?:/.test(pairUrl) ? pairUrl : undefined,
    state: response.state === 'paired' ? 'paired' : 'waiting',
  })
}

/** The returned function ends the polling, but not the session. */
export function startPairing(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isActive = true
  const poll = async () => {
    await updateSession().catch(() => {})
    if (isActive && companionStore.getState().state !== 'paired') timer = setTimeout(poll, POLL_INTERVAL_MS)
  }
  void poll()
  return () => {
    isActive = false
    clearTimeout(timer)
  }
}
