// Gives pages access to the reminder that is shown, and to the request for the permission that reminders need.
import { createContext, useContext } from 'react'
import type { DueReminder } from './alerts'

type Reminders = {
  askForAlarmPermission: () => void
  /** A reminder's notification has opened the application. Its channel plays once a profile is chosen. */
  hasInitialNotification: boolean
  /** The reminder whose dialog is open. */
  currentReminder?: DueReminder
}

export const ReminderContext = createContext<Reminders>({
  askForAlarmPermission: () => {},
  hasInitialNotification: false,
})

export const useReminderContext = () => useContext(ReminderContext)
