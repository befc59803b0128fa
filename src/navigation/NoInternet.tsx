import { useEffect } from 'react'
import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { useNetworkContext } from '../content/connection/network'
import { NoInternetNotice } from './NoInternetNotice'

/** Where a television waits for its connection. The start flow then begins anew. */
export function NoInternet() {
  const { connected } = useNetworkContext()
  useEffect(() => {
    if (connected) Navigation.reset({ index: 0, routes: [{ name: ScreenNames.Language }] })
  }, [connected])
  return <NoInternetNotice />
}
