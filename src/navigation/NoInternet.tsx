import { useEffect } from 'react'
import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { useNetworkContext } from '../content/connection/network'
import { NoInternetNotice } from './NoInternetNotice'

/** A television shows this page until it has a connection, and then starts again. */
export function NoInternet() {
  const { connected } = useNetworkContext()
  useEffect(() => {
    if (connected) Navigation.reset({ index: 0, routes: [{ name: ScreenNames.Language }] })
  }, [connected])
  return <NoInternetNotice />
}
