import { playerStore } from '../../../base/app/stores/playerStore'
import { setFocus } from '../../../kit/focus/focus'
import type { Panel, Session } from './session'
import { pauseVideo, playVideo } from './transport'

/** The focus keys of the buttons that lead to the panels. */
const OPENERS: Record<Panel, string> = {
  miniList: 'list',
  channels: 'list',
  settings: 'settings',
  textSizing: 'settings',
  parental: 'unlock',
  payPerView: 'purchase',
  upsell: 'playpause',
}

export const isPausedByPanel = ({ type, isPlaylist }: Session, panel: Panel | undefined) =>
  panel === 'miniList' && (isPlaylist || type !== 'Shorts')

export function openPanel(session: Session, panel: Panel): void {
  if (isPausedByPanel(session, panel)) pauseVideo(session)
  session.store.setState({ panel, panelOpener: OPENERS[panel] })
}

export function closePanel(session: Session): void {
  const { panel, panelOpener, gate } = session.store.getState()
  if (!panel) return
  session.store.setState({ panel: undefined, firstFocusKey: panelOpener })
  if (isPausedByPanel(session, panel) && !gate) playVideo(session)
  session.controls.showControls()
}

/** Does nothing while a panel is open. */
export function showButton(session: Session, focusKey: string): void {
  if (session.store.getState().panel) return
  if (playerStore.getState().showControls) setFocus(focusKey)
  else session.store.setState({ firstFocusKey: focusKey })
  session.controls.showControls()
}
