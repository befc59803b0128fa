import type { ReactNode } from 'react'

// Programme reminders of the chosen profile.
export function ReminderProvider({ children }: { children: ReactNode }) {
  return children
}
