// Asks whether anybody is still watching when the remote of a television hasn't been used for long.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { isTV } from '../../../base/app/device/platform'
import { appStore } from '../../../base/app/stores/appStore'
import type { Session } from './session'

let idleSince = 0

/** `idleMs`: for how long the remote hasn't been used. */
export function restartSleepTimer(session: Session, idleMs = 0): void {
  idleSince = awakeTimeMs() - idleMs
  const minutes = Number(appStore.getState().application.settings?.sleep_mode_setting)
  if (session.store.getState().showsSleepPrompt) session.store.setState({ showsSleepPrompt: false })
  if (isTV() && minutes > 0)
    session.timer('sleep', minutes * 60_000 - idleMs, () => session.store.setState({ showsSleepPrompt: true }))
}

/** Restarts the timer, but keeps the idle time: an automatic start doesn't show that anybody is watching. */
export const continueSleepTimer = (session: Session): void => restartSleepTimer(session, awakeTimeMs() - idleSince)
