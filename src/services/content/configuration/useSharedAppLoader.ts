import { useEffect, useRef, useState } from 'react'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { getGlobals } from '../../../base/app/deployment/globals'
import { isTV } from '../../../base/app/device/platform'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { reachability } from '../../../base/host/reachability'
import { defaultReachabilityProbe, useNetworkContext } from '../connection/network'
import {
  getApp,
  hasCachedDescriptor,
  isDescriptorInstalled,
  NoResponseError,
  startFromCachedDescriptor,
} from './appLoader'
import { type DescriptorLoadOutcome, type DescriptorLoadStatus, startDescriptorLoading } from './descriptorLoading'

type Progress = { appInfoLoaded: DescriptorLoadStatus; startedOffline: boolean; fault?: string }

/** The loading state of the descriptor. `startedOffline` is true once that state has been 'offline'. */
export function useSharedAppLoader(): Progress & { retry: () => Promise<void> | undefined } {
  const { connected, reportNoInternet } = useNetworkContext()
  const [progress, setProgress] = useState<Progress>({ appInfoLoaded: 'loading', startedOffline: false })
  const loading = useRef<ReturnType<typeof startDescriptorLoading>>(undefined)

  useEffect(() => {
    loading.current = startDescriptorLoading({
      load: () => loadWithFault(reportNoInternet),
      report: (appInfoLoaded, fault) =>
        setProgress(({ startedOffline }) => ({
          appInfoLoaded,
          startedOffline: startedOffline || appInfoLoaded === 'offline',
          fault,
        })),
      waitsForConnection: isTV(),
    })
    return loading.current.stop
  }, [reportNoInternet])
  useEffect(() => loading.current?.setConnected(connected), [connected])

  return { ...progress, retry: () => loading.current?.retry() }
}

/** Thrown after a failed reachability probe, so that the probe isn't repeated. */
class FailedProbeError extends NoResponseError {}

const PAGE_SERVER_TIMEOUT_MS = 2000

/** Blames the service only if the page's own server responds, and otherwise the connection. */
async function findFault(): Promise<string> {
  const requestVersion = () => fetchWithTimeout('version.json', { cache: 'no-store' }, PAGE_SERVER_TIMEOUT_MS)
  const isOnline = reachability().isInternetReachable !== false && (await requestVersion().catch(() => undefined))
  return isOnline ? 'The service isn’t responding' : 'No Internet'
}

async function loadWithFault(reportNoInternet: () => void): Promise<DescriptorLoadOutcome> {
  const outcome = await loadDescriptor(reportNoInternet).catch((error): DescriptorLoadOutcome => {
    if (error instanceof NoResponseError) return { success: false }
    throw error
  })
  return outcome.success ? outcome : { ...outcome, fault: await findFault() }
}

// If neither the descriptor nor the probe gets a response, the network counts as one without internet access.
async function loadDescriptor(reportNoInternet: () => void): Promise<DescriptorLoadOutcome> {
  const { AppPackageID } = getGlobals()
  const load = () => getApp(AppPackageID)
  try {
    return await awaitResponse(load(), AppPackageID)
  } catch (error) {
    if (!(error instanceof NoResponseError)) throw error
    const isReachable = !(error instanceof FailedProbeError) && (await defaultReachabilityProbe())
    if (!isReachable) reportNoInternet()
    const success = isDescriptorInstalled() || (await startFromCachedDescriptor(AppPackageID).catch(() => false))
    // Without a copy, the descriptor is requested once more if the probe succeeds.
    return success || !isReachable ? { success, withoutInternet: true } : load()
  }
}

/** Stops waiting for the response if there is a stored copy and the probe fails. */
async function awaitResponse(
  request: Promise<DescriptorLoadOutcome>,
  packageId: string,
): Promise<DescriptorLoadOutcome> {
  const response = await withTimeout(request, isDescriptorInstalled() ? REQUEST_TIMEOUT_MS : OFFLINE_FALLBACK_MS)
  if (response || !(await hasCachedDescriptor(packageId)) || (await defaultReachabilityProbe())) return request
  throw new FailedProbeError()
}
