// A television that nobody has touched for long asks whether somebody is still watching.
import { isTV } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import type { Session } from './session'

/** Begins the wait anew, and takes the question away. */
export function restartSleepTimer(session: Session): void {
  const minutes = Number(appStore.getState().application.settings?.sleep_mode_setting)
  if (session.store.getState().asksIfAwake) session.store.setState({ asksIfAwake: false })
  if (isTV() && minutes > 0)
    session.timer('sleep', minutes * 60_000, () => session.store.setState({ asksIfAwake: true }))
}
