import { useEffect, useRef, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { getGlobals } from '../../app/globals'
import { useNetworkContext } from '../connection/network'
import { getApp } from './appLoader'
import { type AppInfoLoaded, startDescriptorLoading } from './descriptorLoading'

// How far the descriptor is, and whether a television has waited for its connection. For the application root alone.
export function useSharedAppLoader(): { appInfoLoaded: AppInfoLoaded; startedOffline: boolean } {
  const { connected } = useNetworkContext()
  const [progress, setProgress] = useState({ appInfoLoaded: 'loading' as AppInfoLoaded, startedOffline: false })
  const loading = useRef<ReturnType<typeof startDescriptorLoading>>(undefined)

  useEffect(() => {
    loading.current = startDescriptorLoading({
      load: () => getApp(getGlobals().AppPackageID),
      report: appInfoLoaded =>
        setProgress(last => ({ appInfoLoaded, startedOffline: last.startedOffline || appInfoLoaded === 'offline' })),
      waitsForConnection: isTV(),
    })
    return loading.current.stop
  }, [])
  useEffect(() => loading.current?.connection(connected), [connected])

  return progress
}
