// The mini player's bar and the dialog of a gate, rendered beside the pages.
import { type ReactNode, Suspense, useEffect } from 'react'
import { OPEN_AUDIO_MINI_PLAYER_EVENT } from '../../base/app/constants'
import { isTV } from '../../base/app/device/platform'
import { Event } from '../../base/app/event'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import { isAudioPlayerRoute } from '../../base/app/routes/audioPlayerRoutes'
import { useFrontScreenName } from '../../base/app/routes/currentScreen'
import { toastStore } from '../../base/app/stores/toastStore'
import { GateDialog } from '../../elements/commerce/usePressGates'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { audioStore, useAudioStore } from '../../services/audio/audioStore'
import { AUDIO_BLOCKED_ROUTES, AUDIO_ENDING_ROUTES } from '../../services/audio/blockedRoutes'
import type { AudioPlayerType } from '../../services/audio/types'
import { beginMiniPlayerPress, isCurrentMiniPlayerPress } from '../../services/content/playback/miniPlayerPress'

export const loadAudioService = () => import('../../services/audio/audioService')

export const AudioControls = lazyComponent(() => import('./bar/AudioControls'), 'AudioControls')

function openMiniPlayer({ type }: { type: AudioPlayerType }): void {
  const press = beginMiniPlayerPress()
  loadAudioService().then(
    ({ openInMiniPlayer }) => isCurrentMiniPlayerPress(press) && openInMiniPlayer(type),
    () => toastStore.getState().showToast('audio_playback_failed', 'error'),
  )
}

// Pages that close the dialog of a gate when they open.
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

/** Televisions have `MiniPlayerHost` instead. */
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

function AudioGate() {
  const gate = useAudioStore(state => state.gate)
  // The next gate may have opened already, and must stay.
  const close = () => audioStore.setState(state => (state.gate === gate ? { gate: undefined } : undefined))
  return gate && <GateDialog gate={gate} close={close} />
}
