// A television that nobody has touched for long asks whether somebody is still watching.
import { isTV } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import type { Session } from './session'

/** When the wait began. */
let restsSince = 0

/** Begins the wait anew, and takes the question away. `restedMs` of the wait are over already. */
export function restartSleepTimer(session: Session, restedMs = 0): void {
  restsSince = performance.now() - restedMs
  const minutes = Number(appStore.getState().application.settings?.sleep_mode_setting)
  if (session.store.getState().showsSleepPrompt) session.store.setState({ showsSleepPrompt: false })
  if (isTV() && minutes > 0)
    session.timer('sleep', minutes * 60_000 - restedMs, () => session.store.setState({ showsSleepPrompt: true }))
}

/** Each title of a playlist has a player of its own, and one that follows by itself is no sign of a viewer. */
export const continueSleepTimer = (session: Session): void => restartSleepTimer(session, performance.now() - restsSince)
