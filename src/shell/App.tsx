import { useState } from 'react'
import { getGlobals } from '../app/globals'
import { SafeAreaProvider } from '../app/layout/insets'
import { PlainText } from '../components/PlainText'
import { useSharedAppLoader } from '../content/configuration/useSharedAppLoader'
import { NetworkProvider } from '../content/connection/network'
import { DebugProvider } from '../diagnostics/DebugProvider'
import { TraceProvider } from '../diagnostics/TraceProvider'
import { DownloadManagerProvider } from '../downloads/DownloadManagerProvider'
import { View } from '../focus/primitives'
import { NoInternetNotice } from '../navigation/NoInternetNotice'
import { RnSpeedTestProvider } from '../pages/speedTest/RnSpeedTestProvider'
import { RecommendationProvider } from '../profiles/RecommendationProvider'
import { ReminderProvider } from '../profiles/ReminderProvider'
import { centred } from './centred'
import { Start } from './Start'

// The keys of outside services belong to the operator; without one the service stays off.
const TRACE_KEY = ''
const speedTest = { unit: 'Mbps', bufferSize: 8, token: '', timeout: 1000, https: true, urlCount: 5 }

export function AppwithNetworkContext() {
  const [settings] = useState(() => {
    const { AppName, App_Version } = getGlobals()
    return { apiKey: TRACE_KEY, appName: AppName, appVersion: App_Version }
  })
  return (
    <TraceProvider settings={settings}>
      <NetworkProvider>
        <App />
      </NetworkProvider>
    </TraceProvider>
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
      return (
        <View testID="index_androidtv_view_container" style={centred}>
          <PlainText testID="index_androidtv_text_label" size="text-xl">
            There was an error loading the app!
          </PlainText>
        </View>
      )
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
