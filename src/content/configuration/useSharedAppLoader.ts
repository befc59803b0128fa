import { useEffect, useRef, useState } from 'react'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../app/constants'
import { getGlobals } from '../../app/deployment/globals'
import { isTV } from '../../app/device/platform'
import { fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { withTimeout } from '../../app/requests/withTimeout'
import { reachability } from '../../host/reachability'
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

/**
 * How far the descriptor is, and whether a television has waited for its connection. For the application root alone.
 */
export function useSharedAppLoader(): Progress & { retry: () => Promise<void> | undefined } {
  const { connected, reportNoInternet } = useNetworkContext()
  const [progress, setProgress] = useState<Progress>({ appInfoLoaded: 'loading', startedOffline: false })
  const loading = useRef<ReturnType<typeof startDescriptorLoading>>(undefined)

  useEffect(() => {
    loading.current = startDescriptorLoading({
      load: () => loadOrBlame(reportNoInternet),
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
  useEffect(() => loading.current?.connection(connected), [connected])

  return { ...progress, retry: () => loading.current?.retry() }
}

/** The probe has failed already. */
class SilenceError extends NoResponseError {}

const PAGE_SERVER_LIMIT_MS = 2000

/** Where the server of the page itself answers, it isn't the viewer's connection that has failed. */
async function silentSide(): Promise<string> {
  const ask = () => fetchWithTimeout('version.json', { cache: 'no-store' }, PAGE_SERVER_LIMIT_MS)
  const isOnline = reachability().isInternetReachable !== false && (await ask().catch(() => undefined))
  return isOnline ? 'The service does not answer' : 'No Internet'
}

async function loadOrBlame(reportNoInternet: () => void): Promise<DescriptorLoadOutcome> {
  const outcome = await loadDescriptor(reportNoInternet).catch((error): DescriptorLoadOutcome => {
    if (error instanceof NoResponseError) return { success: false }
    throw error
  })
  return outcome.success ? outcome : { ...outcome, fault: await silentSide() }
}

// The machine only knows that there is a network. When neither descriptor nor probe is answered, it leads nowhere.
async function loadDescriptor(reportNoInternet: () => void): Promise<DescriptorLoadOutcome> {
  const { AppPackageID } = getGlobals()
  const load = () => getApp(AppPackageID)
  try {
    return await unlessSilent(load(), AppPackageID)
  } catch (error) {
    if (!(error instanceof NoResponseError)) throw error
    const isReachable = !(error instanceof SilenceError) && (await defaultReachabilityProbe())
    if (!isReachable) reportNoInternet()
    const success = isDescriptorInstalled() || (await startFromCachedDescriptor(AppPackageID).catch(() => false))
    // The next connection renews a copy. Without one, a line that was only bad for a moment gets another try.
    return success || !isReachable ? { success, withoutInternet: true } : load()
  }
}

/**
 * Who has a copy to start from doesn't wait until the browser gives up. A late answer still renews the descriptor. Once
 * the application runs, nobody waits, and a slow line isn't taken for none.
 */
async function unlessSilent(
  request: Promise<DescriptorLoadOutcome>,
  packageId: string,
): Promise<DescriptorLoadOutcome> {
  const answer = await withTimeout(request, isDescriptorInstalled() ? REQUEST_TIMEOUT_MS : OFFLINE_FALLBACK_MS)
  if (answer || !(await hasCachedDescriptor(packageId)) || (await defaultReachabilityProbe())) return request
  throw new SilenceError()
}
