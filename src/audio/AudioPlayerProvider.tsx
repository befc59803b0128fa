// Provides the audio that continues while pages change. The audio service is loaded by the first press that needs it.
import { type ReactNode, Suspense, useEffect } from 'react'
import { OPEN_AUDIO_MINI_PLAYER_EVENT } from '../app/constants'
import { isTV } from '../app/device/platform'
import { Event } from '../app/event'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { isAudioPlayerRoute } from '../app/routes/audioPlayerRoutes'
import { useFrontScreenName } from '../app/routes/currentScreen'
import { toastStore } from '../app/stores/toastStore'
import { GateDialog } from '../commerce/usePressGates'
import { beginMiniPlayerPress, isCurrentMiniPlayerPress } from '../content/playback/miniPlayerPress'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { audioStore, useAudioStore } from './service/audioStore'
import type { AudioPlayerType } from './service/audioTypes'
import { AUDIO_BLOCKED_ROUTES, AUDIO_ENDING_ROUTES } from './service/blockedRoutes'

export const loadAudioService = () => import('./service/audioService')

export const AudioControls = lazyComponent(() => import('./bar/AudioControls'), 'AudioControls')

function openMiniPlayer({ type }: { type: AudioPlayerType }): void {
  const press = beginMiniPlayerPress()
  loadAudioService().then(
    ({ openInMiniPlayer }) => isCurrentMiniPlayerPress(press) && openInMiniPlayer(type),
    () => toastStore.getState().showToast('audio_playback_failed', 'error'),
  )
}

// Pages that close the dialog of a gate when they open. It lies above all pages, so it would cover them.
const DIALOG_CLOSING_ROUTES: readonly string[] = [...AUDIO_ENDING_ROUTES, ...AUDIO_BLOCKED_ROUTES]

const closeDialog = ({ route }: { route: string }) =>
  DIALOG_CLOSING_ROUTES.includes(route) && audioStore.setState({ gate: undefined })

export function AudioPlayerProvider({ children }: { children: ReactNode }) {
  useEffect(() => Event.subscribe(OPEN_AUDIO_MINI_PLAYER_EVENT, openMiniPlayer), [])
  useEffect(() => Event.subscribe('routeChange', closeDialog), [])
  return (
    <>
      {children}
      <AudioBar />
      <ErrorBoundary level="overlay">
        <AudioGate />
      </ErrorBoundary>
    </>
  )
}

/**
 * The mini player bar, shown over every page except the audio players themselves. Televisions have `MiniPlayerHost`
 * instead.
 */
function AudioBar() {
  const hasAudio = useAudioStore(state => state.type !== undefined)
  const isInPlayer = isAudioPlayerRoute(useFrontScreenName())
  if (!hasAudio || isInPlayer || isTV()) return null
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        <AudioControls />
      </Suspense>
    </ErrorBoundary>
  )
}

/** The dialog that has to be completed before playback starts: the parental code or an offer. */
function AudioGate() {
  const gate = useAudioStore(state => state.gate)
  // A dialog closes only itself: the next gate may have opened already.
  const close = () => audioStore.setState(state => (state.gate === gate ? { gate: undefined } : undefined))
  return gate && <GateDialog gate={gate} close={close} />
}
