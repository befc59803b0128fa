import { playerStore } from '../../app/stores/playerStore'
import { CREDITS_SECONDS, saveTitleProgress } from '../service/titles/titleProgress'
import type { Session } from './session'

/** Where the viewer is, or is on the way to. */
export const positionOf = ({ playerHandle }: Session): number =>
  playerStore.getState().seekPosition ?? playerHandle.current?.currentTime ?? 0

/** A start that has shown nothing yet leaves the stored progress as it is. */
export function saveProgress(session: Session): void {
  const { title, error } = session.store.getState()
  const since = session.run?.playingSince
  const duration = session.playerHandle.current?.duration
  if (!title || error || since === undefined || duration === undefined) return
  const reached = positionOf(session)
  // Who leaves an episode during its credits has seen it.
  const isOver = title.child && duration > 2 * CREDITS_SECONDS && duration - reached <= CREDITS_SECONDS
  saveTitleProgress(title, { position: isOver ? duration : reached, duration, watchedMs: Date.now() - since })
}
