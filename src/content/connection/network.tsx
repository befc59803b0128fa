// Whether there is a connection: for the screens by context, for plain functions in the device store.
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
import { REQUEST_TIMEOUT_MS } from '../../app/constants'
import { addresses } from '../../app/deployment/globals'
import { isTV } from '../../app/device/platform'
import { createBackoff } from '../../app/requests/backoff'
import { fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { onAppState } from '../../host/appState'
import { onReachability, reachability, refreshReachability } from '../../host/reachability'
import { drainPendingProfileIntents } from '../../profiles/service/documentSync'
import { type ConnectionLossImpact, trackConnectionLoss } from './connectionLoss'
import { createReachabilityFilter } from './reachabilityFilter'

const REACHABILITY_PROBE_TIMEOUT_MS = 2000

// The first connection may take a moment; until then nobody is told that there is none.
const START_DELAY_MS = 5000

type NetworkState = {
  connected: boolean
  showModal: boolean
  setShowModal: (show: boolean) => void
  showFullMenu: boolean
  setShowFullMenu: (show: boolean) => void
  // The machine's word for the kind of connection.
  netInfoType: string
  // The network leads nowhere, whatever the machine says: offline until the probe is answered.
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

/** For where nobody waits for it: a slow line isn't taken for none. */
export const backgroundReachabilityProbe = () => defaultReachabilityProbe(REQUEST_TIMEOUT_MS)

function useDebouncedReachability(
  report: boolean | undefined,
  graceMs?: number,
  probe: () => Promise<boolean> = defaultReachabilityProbe,
): boolean {
  const [reachable, set] = useState(report === true)
  const filter = useMemo(() => createReachabilityFilter({ set, probe, graceMs }), [probe, graceMs])
  useEffect(() => {
    filter.report(report)
    return filter.stop
  }, [filter, report])
  useEffect(() => onAppState(state => state === 'active' && refreshReachability()), [])
  return reachable
}

export function NetworkProvider({ children }: { children: ReactNode }) {
  const [{ isInternetReachable, type: netInfoType }, setReport] = useState(reachability)
  const [hasNoInternet, setNoInternet] = useState(false)
  const connected = useDebouncedReachability(isInternetReachable) && !hasNoInternet
  const [started, setStarted] = useState(false)
  const [wasOnline, setWasOnline] = useState(false)
  const [showFullMenu, setShowFullMenu] = useState(false)
  const isNavigationReady = useAppStore(state => state.isNavigationReady)
  const [loss, setLoss] = useState<ConnectionLossImpact>()
  const [isHidden, setHidden] = useState(false)

  useEffect(() => onReachability(() => setReport(reachability())), [])

  const reportNoInternet = useCallback(() => {
    // The caller goes on as offline at once.
    deviceStore.setState({ isConnectedToNetwork: false })
    setNoInternet(true)
    setWasOnline(false)
  }, [])

  useEffect(() => {
    if (!hasNoInternet) return
    const { pause, end } = createBackoff()
    async function awaitAnswer(): Promise<void> {
      do await pause()
      while (!(await backgroundReachabilityProbe()))
      setNoInternet(false)
    }
    void awaitAnswer()
    return end
  }, [hasNoInternet])

  // A layout effect, so that the store is up to date when the screens react to the same change.
  useLayoutEffect(() => {
    const before = deviceStore.getState().isConnectedToNetwork
    deviceStore.setState({ isConnectedToNetwork: connected })
    if (connected) setWasOnline(true)
    if (connected && !before) void drainPendingProfileIntents()
  }, [connected])

  useEffect(() => {
    const timer = setTimeout(() => setStarted(true), START_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  useEffect(() => {
    if (!connected && started) return trackConnectionLoss(setLoss)
    setLoss(undefined)
    setHidden(false)
  }, [connected, started])

  // Whoever has closed it knows, until there is another loss.
  const showModal = (loss === 'standstill' || loss === 'idle') && wasOnline && !isHidden
  const setShowModal = useCallback((show: boolean) => setHidden(!show), [])

  // Starting anew would end what is watched or heard. Navigation drops the step while it isn't ready, so the loss may have
  // to be told again then.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    if (isTV() && loss === 'idle') Navigation.reset({ index: 0, routes: [{ name: ScreenNames.NoInternet }] })
  }, [loss, isNavigationReady])

  const state = useMemo(
    () => ({ connected, showModal, setShowModal, showFullMenu, setShowFullMenu, netInfoType, reportNoInternet }),
    [connected, showModal, setShowModal, showFullMenu, netInfoType, reportNoInternet],
  )
  return <NetworkContext value={state}>{children}</NetworkContext>
}
