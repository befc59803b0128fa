import { useState } from 'react'
import { getGlobals } from '../app/globals'
import { SafeAreaProvider } from '../app/layout/insets'
import { useSharedAppLoader } from '../content/configuration/useSharedAppLoader'
import { NetworkProvider } from '../content/connection/network'
import { DebugProvider } from '../diagnostics/DebugProvider'
import { TraceProvider } from '../diagnostics/TraceProvider'
import { DownloadManagerProvider } from '../downloads/DownloadManagerProvider'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { NoInternetNotice } from '../navigation/NoInternetNotice'
import { RnSpeedTestProvider } from '../pages/speedTest/RnSpeedTestProvider'
import { RecommendationProvider } from '../profiles/RecommendationProvider'
import { ReminderProvider } from '../profiles/ReminderProvider'
import { LoadError, RootFailure } from './LoadError'
import { Start } from './Start'

// The keys of outside services belong to the operator; without one the service stays off.
const TRACE_KEY = ''
const speedTest = { unit: 'Mbps', timeout: 5000 } as const

export function AppwithNetworkContext() {
  const [settings] = useState(() => {
    const { AppName, App_Version } = getGlobals()
    return { apiKey: TRACE_KEY, appName: AppName, appVersion: App_Version }
  })
  return (
    <ErrorBoundary place="root" fallback={() => <RootFailure />}>
      <TraceProvider settings={settings}>
        <NetworkProvider>
          <App />
        </NetworkProvider>
      </TraceProvider>
    </ErrorBoundary>
  )
}

// Nothing below is drawn before the descriptor is in the application store.
export function App() {
  const { appInfoLoaded, startedOffline } = useSharedAppLoader()
  switch (appInfoLoaded) {
    case 'loading':
      return null
    case 'offline':
      return <NoInternetNotice />
    case 'error':
      return <LoadError />
    case 'loaded':
      return <LoadedApp startedOffline={startedOffline} />
  }
}

function LoadedApp({ startedOffline }: { startedOffline: boolean }) {
  return (
    <SafeAreaProvider style={{ backgroundColor: '#000000' }}>
      <DebugProvider>
        <RecommendationProvider>
          <ReminderProvider>
            <RnSpeedTestProvider initialConfig={speedTest}>
              <DownloadManagerProvider>
                <Start startedOffline={startedOffline} />
              </DownloadManagerProvider>
            </RnSpeedTestProvider>
          </ReminderProvider>
        </RecommendationProvider>
      </DebugProvider>
    </SafeAreaProvider>
  )
}
