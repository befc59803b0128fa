// Opening and closing what takes the place of the controls.

import { playerStore } from '../../app/stores/playerStore'
import { setFocus } from '../../focus/focus'
import type { Panel, Session } from './session'
import { pauseVideo, playVideo } from './transport'

/** The button that leads to each. */
const OPENERS: Record<Panel, string> = {
  miniList: 'list',
  channels: 'list',
  settings: 'settings',
  textSizing: 'settings',
  parental: 'unlock',
  payPerView: 'purchase',
  upsell: 'playpause',
}

const pausesFor = ({ type, isPlaylist }: Session, panel: Panel | undefined) =>
  panel === 'miniList' && (isPlaylist || type !== 'Shorts')

export function openPanel(session: Session, panel: Panel): void {
  if (pausesFor(session, panel)) pauseVideo(session)
  session.store.setState({ panel })
}

export function closePanel(session: Session): void {
  const { panel, stream, error } = session.store.getState()
  if (!panel) return
  session.store.setState({ panel: undefined, firstFocusKey: OPENERS[panel] })
  if (pausesFor(session, panel) && stream && !error) playVideo(session)
  session.controls.showControls()
}

/** A key of the remote shows which button it stands for. */
export function showButton(session: Session, focusKey: string): void {
  if (playerStore.getState().showControls) setFocus(focusKey)
  else session.store.setState({ firstFocusKey: focusKey })
  session.controls.showControls()
}
