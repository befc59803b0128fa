import { useEffect } from 'react'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useNetworkContext } from '../../services/content/connection/network'
import { NoInternetNotice } from './NoInternetNotice'

/** A television shows this page until it has a connection, and then starts again. */
export function NoInternet() {
  const { connected } = useNetworkContext()
  useEffect(() => {
    if (connected) Navigation.reset({ index: 0, routes: [{ name: ScreenNames.Language }] })
  }, [connected])
  return <NoInternetNotice />
}
