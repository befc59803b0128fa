import { SafeAreaProvider } from '../base/app/layout/insets'
import { useResumeDownloads } from '../elements/downloads/useResumeDownloads'
import { ErrorBoundary } from '../kit/focus/ErrorBoundary'
import { useSharedAppLoader } from '../services/content/configuration/useSharedAppLoader'
import { NetworkProvider } from '../services/content/connection/network'
import { ConnectionErrorScreen, DescriptorErrorScreen, RootFailure } from './LoadError'
import { ReminderProvider } from './ReminderProvider'
import { Start } from './Start'
import { useTvHomeScreenSync } from './useTvHomeScreenSync'

/** The root component: the application with its error boundary and the state of the network. */
export const AppwithNetworkContext = () => (
  <ErrorBoundary level="root" fallback={() => <RootFailure />}>
    <NetworkProvider>
      <App />
    </NetworkProvider>
  </ErrorBoundary>
)

// `LoadedApp` renders when the descriptor is in the application store.
function App() {
  const { appInfoLoaded, startedOffline, fault, retry } = useSharedAppLoader()
  switch (appInfoLoaded) {
    case 'loading':
      return null
    case 'offline':
      return <ConnectionErrorScreen fault={fault} retry={retry} />
    case 'error':
      return <DescriptorErrorScreen fault={fault} retry={retry} />
    case 'loaded':
      return <LoadedApp startedOffline={startedOffline} />
  }
}

function LoadedApp({ startedOffline }: { startedOffline: boolean }) {
  useTvHomeScreenSync()
  useResumeDownloads()
  return (
    <SafeAreaProvider style={{ backgroundColor: '#000000' }}>
      <ReminderProvider>
        <Start startedOffline={startedOffline} />
      </ReminderProvider>
    </SafeAreaProvider>
  )
}
