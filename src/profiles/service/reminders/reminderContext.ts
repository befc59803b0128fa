// What screens know of the reminders of programmes.
import { createContext, useContext } from 'react'
import type { DueReminder } from './reminderAlerts'

type Reminders = {
  askForAlarmPermission: () => void
  /** The application was opened from a reminder's notification, which leads on once a profile is chosen. */
  hasInitialNotification: boolean
  /** The reminder whose dialog is open. */
  currentReminder?: DueReminder
}

export const ReminderContext = createContext<Reminders>({
  askForAlarmPermission: () => {},
  hasInitialNotification: false,
})

export const useReminderContext = () => useContext(ReminderContext)
