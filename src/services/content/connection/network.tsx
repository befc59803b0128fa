// Provides the connection state, as a React context and in the device store.
import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useState,
} from 'react'
import { REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { addresses } from '../../../base/app/deployment/globals'
import { isTV } from '../../../base/app/device/platform'
import { createBackoff } from '../../../base/app/requests/backoff'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { onAppState } from '../../../base/host/appState'
import { onReachability, reachability, refreshReachability } from '../../../base/host/reachability'
import { drainPendingProfileIntents } from '../../profiles/documentSync'
import { type ConnectionLossImpact, trackConnectionLoss } from './connectionLoss'
import { createReachabilityFilter } from './reachabilityFilter'

const REACHABILITY_PROBE_TIMEOUT_MS = 2000

// Delay after the start before a missing connection opens the dialog or the page about it.
const START_DELAY_MS = 5000

type NetworkState = {
  connected: boolean
  showModal: boolean
  setShowModal: (show: boolean) => void
  // Reports that the network has no internet access. The state is offline until a probe succeeds.
  reportNoInternet: () => void
}

export const NetworkContext = createContext<NetworkState | undefined>(undefined)

export function useNetworkContext(): NetworkState {
  const state = useContext(NetworkContext)
  if (!state) throw new Error('useNetworkContext must be used within a NetworkProvider')
  return state
}

export async function defaultReachabilityProbe(limitMs = REACHABILITY_PROBE_TIMEOUT_MS): Promise<boolean> {
  const address = `${addresses().contentCdn}ip.php`
  return fetchWithTimeout(address, { cache: 'no-cache' }, limitMs).then(
    () => true,
    () => false,
  )
}

/** The reachability probe with a long timeout, so that a slow network doesn't count as offline. */
export const backgroundReachabilityProbe = () => defaultReachabilityProbe(REQUEST_TIMEOUT_MS)

function useDebouncedReachability(
  reported: boolean | undefined,
  graceMs?: number,
  probe: () => Promise<boolean> = defaultReachabilityProbe,
): boolean {
  const [reachable, set] = useState(reported === true)
  const filter = useMemo(() => createReachabilityFilter({ set, probe, graceMs }), [probe, graceMs])
  useEffect(() => {
    filter.report(reported)
    return filter.stop
  }, [filter, reported])
  useEffect(() => onAppState(state => state === 'active' && refreshReachability()), [])
  return reachable
}

export function NetworkProvider({ children }: { children: ReactNode }) {
  const [{ isInternetReachable }, setReport] = useState(reachability)
  const [hasNoInternet, setNoInternet] = useState(false)
  const connected = useDebouncedReachability(isInternetReachable) && !hasNoInternet
  const [hasStartDelayPassed, setStartDelayPassed] = useState(false)
  const [wasOnline, setWasOnline] = useState(false)
  const isNavigationReady = useAppStore(state => state.isNavigationReady)
  const [loss, setLoss] = useState<ConnectionLossImpact>()
  const [isHidden, setHidden] = useState(false)

  useEffect(() => onReachability(() => setReport(reachability())), [])

  const reportNoInternet = useCallback(() => {
    // Updates the store at once: the layout effect below runs after the next render.
    deviceStore.setState({ isConnectedToNetwork: false })
    setNoInternet(true)
    setWasOnline(false)
  }, [])

  useEffect(() => {
    if (!hasNoInternet) return
    const { pause, end } = createBackoff()
    async function awaitInternet(): Promise<void> {
      do await pause()
      while (!(await backgroundReachabilityProbe()))
      setNoInternet(false)
    }
    void awaitInternet()
    return end
  }, [hasNoInternet])

  // A layout effect, so that the store is up to date when the `useEffect` callbacks of the pages run.
  useLayoutEffect(() => {
    const before = deviceStore.getState().isConnectedToNetwork
    deviceStore.setState({ isConnectedToNetwork: connected })
    if (connected) setWasOnline(true)
    if (connected && !before) void drainPendingProfileIntents()
  }, [connected])

  useEffect(() => {
    const timer = setTimeout(() => setStartDelayPassed(true), START_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  useEffect(() => {
    if (!connected && hasStartDelayPassed) return trackConnectionLoss(setLoss)
    setLoss(undefined)
    setHidden(false)
  }, [connected, hasStartDelayPassed])

  // A dialog that the viewer has closed stays closed until the next loss.
  const showModal = (loss === 'stalled' || loss === 'idle') && wasOnline && !isHidden
  const setShowModal = useCallback((show: boolean) => setHidden(!show), [])

  // A reset before `isNavigationReady` has no effect, so the effect runs again when that changes.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    if (isTV() && loss === 'idle') Navigation.reset({ index: 0, routes: [{ name: ScreenNames.NoInternet }] })
  }, [loss, isNavigationReady])

  const state = useMemo(
    () => ({ connected, showModal, setShowModal, reportNoInternet }),
    [connected, showModal, setShowModal, reportNoInternet],
  )
  return <NetworkContext value={state}>{children}</NetworkContext>
}
