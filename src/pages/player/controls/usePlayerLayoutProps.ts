import { useMemo } from 'react'
import { useIsFullScreen } from '../../../base/app/layout/fullScreen'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { usePlayerInfo } from '../../../services/player/engine/usePlayerInfo'
import { getForwardSeekValue, getRewindSeekValue } from '../../../services/player/seekSteps'
import { guideActions } from '../session/guideActions'
import { openPanel } from '../session/panels'
import type { Session } from '../session/session'
import { neighbourInSession, onBackButton, playNeighbour } from '../session/switchTitle'
import { onPlayPause, onScrubberDrag, seekBy } from '../session/transport'
import type { PlayerLayoutProps } from './layoutProps'

export function toggleFullScreen({ playerHandle: { current: handle } }: Session): void {
  if (handle) handle.presentationMode = handle.presentationMode === 'fullscreen' ? 'inline' : 'fullscreen'
}

export function usePlayerLayoutProps(
  session: Session,
  styling: PlayerDescriptor,
  screenName: string,
): PlayerLayoutProps {
  const { type, isPlaylist, playerHandle, controls } = session
  const { title, gate, error, firstFocusKey, isPaused: waitsForPlay } = session.store()
  const { isPaused } = usePlayerInfo(playerHandle)
  const actions = useMemo(
    () => ({
      onPlayPause: () => onPlayPause(session),
      onBack: () => onBackButton(session),
      onForward: () => seekBy(session, getForwardSeekValue()),
      onRewind: () => seekBy(session, -getRewindSeekValue()),
      onScrubberDrag: (seconds: number) => onScrubberDrag(session, seconds),
      showList: () => openPanel(session, 'miniList'),
      showChannels: () => openPanel(session, 'channels'),
      guideActions: guideActions(session),
      showSettings: () => openPanel(session, 'settings'),
      showPayPerView: () => openPanel(session, 'payPerView'),
      showParental: () => openPanel(session, 'parental'),
      toggleFullScreen: () => toggleFullScreen(session),
    }),
    [session],
  )
  // Without a title the player doesn't count as stopped, because the play button would have nothing to retry.
  const isStopped = Boolean(title && (gate || error))
  return {
    ...actions,
    type,
    screenName,
    isPlaylist,
    isFullScreen: useIsFullScreen(),
    styling,
    title,
    playerHandle,
    firstFocusKey,
    isStopped,
    waitsForPlay,
    paused: isPaused || isStopped,
    isParentalLocked: gate === 'lock',
    isPayPerView: gate === 'payment',
    onClose: controls.hideControls,
    resetControlsTimeout: controls.resetControlsTimeout,
    onPrevious: neighbourInSession(session, -1) && (() => playNeighbour(session, -1)),
    onNext: neighbourInSession(session, 1) && (() => playNeighbour(session, 1)),
  }
}
