// Notifications at a set time. A closed web page can't be woken for one, so they are only kept here and never shown.
import { testSwitch } from './testSwitch'

export type LocalNotification = {
  id: string
  /** Milliseconds since the epoch. */
  time: number
  title?: string
  subtitle?: string
  body?: string
  data: Record<string, string | undefined>
}

export type LaunchingNotification = { notification: { data?: LocalNotification['data'] } }

const waiting = new Map<string, LocalNotification>()

const controls = testSwitch('localNotifications', {
  launching: undefined as LaunchingNotification | undefined,
  scheduled: () => [...waiting.values()],
})

export const localNotifications = {
  schedule: (notification: LocalNotification): void => void waiting.set(notification.id, notification),
  cancel: (id: string): void => void waiting.delete(id),
  cancelAll: (): void => waiting.clear(),
  /** The one whose press has opened the application. */
  launching: async (): Promise<LaunchingNotification | undefined> => controls.launching,
  /** Some systems want to be asked before a notification may come on the minute. A browser has no such question. */
  askForAlarmPermission: (): void => {},
}
