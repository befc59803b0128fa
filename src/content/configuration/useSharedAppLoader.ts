import { useEffect, useRef, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { getGlobals } from '../../app/globals'
import { defaultReachabilityProbe, useNetworkContext } from '../connection/network'
import { getApp, NoAnswerError } from './appLoader'
import { type AppInfoLoaded, type Outcome, startDescriptorLoading } from './descriptorLoading'

// How far the descriptor is, and whether a television has waited for its connection. For the application root alone.
export function useSharedAppLoader(): { appInfoLoaded: AppInfoLoaded; startedOffline: boolean } {
  const { connected, reportNoInternet } = useNetworkContext()
  const [progress, setProgress] = useState({ appInfoLoaded: 'loading' as AppInfoLoaded, startedOffline: false })
  const loading = useRef<ReturnType<typeof startDescriptorLoading>>(undefined)

  useEffect(() => {
    loading.current = startDescriptorLoading({
      load: () => loadDescriptor(reportNoInternet),
      report: appInfoLoaded =>
        setProgress(last => ({ appInfoLoaded, startedOffline: last.startedOffline || appInfoLoaded === 'offline' })),
      waitsForConnection: isTV(),
    })
    return loading.current.stop
  }, [reportNoInternet])
  useEffect(() => loading.current?.connection(connected), [connected])

  return progress
}

// The machine only knows that there is a network. When neither descriptor nor probe is answered, it leads nowhere.
async function loadDescriptor(reportNoInternet: () => void): Promise<Outcome> {
  const load = () => getApp(getGlobals().AppPackageID)
  try {
    return await load()
  } catch (error) {
    if (!(error instanceof NoAnswerError) || (await defaultReachabilityProbe())) throw error
    reportNoInternet()
    const { success } = await load().catch(() => ({ success: false }))
    return { success, withoutInternet: true }
  }
}
