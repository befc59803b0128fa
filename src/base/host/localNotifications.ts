// A stand-in for notifications at a set time, which stores them for tests.
import { testSwitch } from './testSwitch'

export type LocalNotification = {
  id: string
  /** In unix milliseconds. */
  time: number
  title?: string
  subtitle?: string
  body?: string
  data: Record<string, string | undefined>
}

export type LaunchingNotification = { notification: { data?: LocalNotification['data'] } }

const scheduled = new Map<string, LocalNotification>()

const controls = testSwitch('localNotifications', {
  launching: undefined as LaunchingNotification | undefined,
  scheduled: () => [...scheduled.values()],
})

export const localNotifications = {
  schedule: (notification: LocalNotification): void => void scheduled.set(notification.id, notification),
  cancel: (id: string): void => void scheduled.delete(id),
  cancelAll: (): void => scheduled.clear(),
  /** The notification that the viewer has pressed to open the application. */
  launching: async (): Promise<LaunchingNotification | undefined> => controls.launching,
  /** Some systems need the viewer's permission for notifications at an exact time. */
  askForAlarmPermission: (): void => {},
}
