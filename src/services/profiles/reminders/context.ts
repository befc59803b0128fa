import { createContext, useContext } from 'react'
import type { DueReminder } from './alerts'

type Reminders = {
  askForAlarmPermission: () => void
  /**
   * Whether a reminder's notification has started the application, and the reminder's channel is still to be opened.
   */
  hasInitialNotification: boolean
  /** The reminder whose dialog is open. */
  currentReminder?: DueReminder
}

export const ReminderContext = createContext<Reminders>({
  askForAlarmPermission: () => {},
  hasInitialNotification: false,
})

export const useReminderContext = () => useContext(ReminderContext)
