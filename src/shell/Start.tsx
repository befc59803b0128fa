import { type ReactNode, Suspense, useEffect, useState } from 'react'
import { IS_DEBUGABLE } from '../base/app/deployment/debugSwitches'
import { isTablet, isWeb } from '../base/app/device/platform'
import { NavigationClearanceProvider } from '../base/app/layout/navigationClearance'
import { LayoutVersionProvider } from '../base/app/layout/windowDimensions'
import { lazyComponent } from '../base/app/lazyCode/lazyComponent'
import { useVerticalHoldGate } from '../base/app/performance/useVerticalHoldGate'
import { playerStore } from '../base/app/stores/playerStore'
import { DownloadDialogs } from '../elements/downloads/DownloadDialogs'
import { CentredText } from '../kit/components/texts/CentredText'
import { ToastHost } from '../kit/components/toasts/ToastHost'
import { ErrorBoundary } from '../kit/focus/ErrorBoundary'
import { OverlayHost } from '../kit/focus/Overlay'
import { ActivityIndicator, View } from '../kit/focus/primitives'
import { AudioPlayerProvider } from '../pages/audio/AudioPlayerProvider'
import { useDebugStore } from '../pages/diagnostics/debugStore'
import { PerfBadge } from '../pages/diagnostics/PerfBadge'
import { useNetworkContext } from '../services/content/connection/network'
import { centeredScreen } from './centeredScreen'
import { DebugTools } from './layouts'
import { NetworkModalComponent } from './NetworkModalComponent'
import { NoInternetNotice } from './navigation/NoInternetNotice'
import { ResizeAwareNavigation } from './ResizeAwareNavigation'
import { loadApp, type StartState } from './startSequence'

const RotationTransitionOverlay = lazyComponent(
  () => import('./RotationTransitionOverlay'),
  'RotationTransitionOverlay',
)

/** `startedOffline`: a television has shown `NoInternetNotice` while it loaded the descriptor. */
export function Start({ startedOffline }: { startedOffline: boolean }) {
  const [state, setState] = useState<StartState>(startedOffline ? 'offline' : 'starting')
  const { showModal } = useNetworkContext()
  const bundleUpdateTS = useDebugStore(state => state.bundleUpdateTS)

  // An error in the start sequence is thrown here, so that the error boundary replaces the spinner.
  const [failure, setFailure] = useState<{ error: unknown }>()
  if (failure) throw failure.error

  useVerticalHoldGate()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the application starts once
  useEffect(() => {
    playerStore.setState({ duration: 0 })
    loadApp(startedOffline, setState).catch(error => setFailure({ error }))
  }, [])

  return (
    <LayoutVersionProvider>
      <NavigationClearanceProvider>
        <AudioPlayerProvider>
          {state === 'ready' && <ResizeAwareNavigation bundleUpdateTS={bundleUpdateTS} />}
          {asOverlay(<PerfBadge />)}
          {state === 'starting' && (
            <View testID="start_view_container_ActivityIndicator" style={centeredScreen}>
              <ActivityIndicator color="#ffffff" />
            </View>
          )}
          {state === 'offline' && <NoInternetNotice />}
          {state === 'language error' && (
            <View testID="start_view_container_language_error" style={centeredScreen}>
              <CentredText testID="start_text_label_language_error" size="text-xl">
                The app languages could not be loaded check your setup
              </CentredText>
            </View>
          )}
          <OverlayHost />
          {showModal && asOverlay(<NetworkModalComponent />)}
          {state === 'ready' && isTablet() && !isWeb() && asOverlay(<RotationTransitionOverlay />)}
          {IS_DEBUGABLE && state === 'ready' && asOverlay(<DebugTools />)}
          {asOverlay(<ToastHost />)}
          {asOverlay(<DownloadDialogs />)}
        </AudioPlayerProvider>
      </NavigationClearanceProvider>
    </LayoutVersionProvider>
  )
}

const asOverlay = (overlay: ReactNode) => (
  <ErrorBoundary level="overlay">
    <Suspense>{overlay}</Suspense>
  </ErrorBoundary>
)
