import { type ReactNode, Suspense, useEffect, useState } from 'react'
import { IS_DEBUGABLE } from '../app/deployment/debugSwitches'
import { isWeb } from '../app/device/platform'
import { NavigationClearanceProvider } from '../app/layout/navigationClearance'
import { isAdaptiveTablet } from '../app/layout/sizes'
import { LayoutVersionProvider } from '../app/layout/windowDimensions'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { useVerticalHoldGate } from '../app/performance/useVerticalHoldGate'
import { playerStore } from '../app/stores/playerStore'
import { AudioPlayerProvider } from '../audio/AudioPlayerProvider'
import { PlainText } from '../components/texts/PlainText'
import { ToastHost } from '../components/toasts/ToastHost'
import { useNetworkContext } from '../content/connection/network'
import { useDebugStore } from '../diagnostics/debugStore'
import { PerfBadge } from '../diagnostics/PerfBadge'
import { DownloadDialogs } from '../downloads/DownloadDialogs'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { OverlayHost } from '../focus/Overlay'
import { ActivityIndicator, View } from '../focus/primitives'
import { NoInternetNotice } from '../navigation/NoInternetNotice'
import { centeredScreen } from './centeredScreen'
import { DebugTools } from './layouts'
import { NetworkModalComponent } from './NetworkModalComponent'
import { ResizeAwareNavigation } from './ResizeAwareNavigation'
import { loadApp, type StartState } from './startSequence'

const RotationTransitionOverlay = lazyComponent(
  () => import('./RotationTransitionOverlay'),
  'RotationTransitionOverlay',
)

/**
 * Runs the start sequence, then shows the first route. Around it live the hosts that outlast every screen.
 * `startedOffline`: a television that shows its no-internet screen until everything is in place.
 */
export function Start({ startedOffline }: { startedOffline: boolean }) {
  const [state, setState] = useState<StartState>(startedOffline ? 'offline' : 'starting')
  const { showModal } = useNetworkContext()
  const bundleUpdateTS = useDebugStore(state => state.bundleUpdateTS)

  // A start that breaks off must not leave its spinner for ever.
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
          {guarded(<PerfBadge />)}
          {state === 'starting' && (
            <View testID="start_view_container_ActivityIndicator" style={centeredScreen}>
              <ActivityIndicator color="#ffffff" />
            </View>
          )}
          {state === 'offline' && <NoInternetNotice />}
          {state === 'language error' && (
            <View testID="start_view_container_language_error" style={centeredScreen}>
              <PlainText testID="start_text_label_language_error" size="text-xl">
                The app languages could not be loaded check your setup
              </PlainText>
            </View>
          )}
          <OverlayHost />
          {showModal && guarded(<NetworkModalComponent />)}
          {state === 'ready' && isAdaptiveTablet() && !isWeb() && guarded(<RotationTransitionOverlay />)}
          {IS_DEBUGABLE && state === 'ready' && guarded(<DebugTools />)}
          {guarded(<ToastHost />)}
          {guarded(<DownloadDialogs />)}
        </AudioPlayerProvider>
      </NavigationClearanceProvider>
    </LayoutVersionProvider>
  )
}

const guarded = (overlay: ReactNode) => (
  <ErrorBoundary place="overlay">
    <Suspense>{overlay}</Suspense>
  </ErrorBoundary>
)
