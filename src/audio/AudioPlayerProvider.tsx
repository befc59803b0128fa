// The audio that goes on playing while screens change. Its machinery is fetched with the first press that needs it.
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

// Its dialog lies over all pages, and would go on lying over these.
const ENDS_DIALOG: readonly string[] = [...AUDIO_ENDING_ROUTES, ...AUDIO_BLOCKED_ROUTES]

const endDialog = ({ route }: { route: string }) =>
  ENDS_DIALOG.includes(route) && audioStore.setState({ gate: undefined })

export function AudioPlayerProvider({ children }: { children: ReactNode }) {
  useEffect(() => Event.subscribe(OPEN_AUDIO_MINI_PLAYER_EVENT, openMiniPlayer), [])
  useEffect(() => Event.subscribe('routeChange', endDialog), [])
  return (
    <>
      {children}
      <AudioBar />
      <ErrorBoundary place="overlay">
        <AudioGate />
      </ErrorBoundary>
    </>
  )
}

/** It floats over every page off television, but not over the players of audio themselves. */
function AudioBar() {
  const hasAudio = useAudioStore(state => state.type !== undefined)
  const isInPlayer = isAudioPlayerRoute(useFrontScreenName())
  if (!hasAudio || isInPlayer || isTV()) return null
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        <AudioControls />
      </Suspense>
    </ErrorBoundary>
  )
}

/** The parental code or the offer that a start has run into. */
function AudioGate() {
  const gate = useAudioStore(state => state.gate)
  // A dialog closes only itself: the next one may have opened already.
  const close = () => audioStore.setState(state => (state.gate === gate ? { gate: undefined } : undefined))
  return gate && <GateDialog gate={gate} close={close} />
}
