// Offers to skip sections such as the opening titles.
import { playerStore } from '../../../base/app/stores/playerStore'
import { getCurrentFocus, setFocus } from '../../../kit/focus/focus'
import { skippableSectionsOf } from '../../../services/player/titles/skippableSections'
import { positionOf } from './progress'
import type { Session } from './session'

export function updateSkipSegment({ store }: Session, position: number): void {
  const { title, skipSegment: shown } = store.getState()
  if (shown && shown.start <= position && position < shown.end) return
  const next = title && skippableSectionsOf(title).find(({ start, end }) => start <= position && position < end)
  if (!next && !shown) return
  const hadFocus = getCurrentFocus() === 'skip-intro'
  store.setState({ skipSegment: next })
  if (!next && hadFocus && playerStore.getState().showControls) setFocus('back')
}

/** Seeks to a second after the end of the section, because its last frames might be visible otherwise. */
export function onSkipSegment(session: Session): void {
  const { skipSegment } = session.store.getState()
  if (!skipSegment || positionOf(session) >= skipSegment.end) return
  playerStore.getState().setForcedSeekPosition(skipSegment.end + 1)
  session.controls.hideControls()
}
