// An item that a notification asks to open, until the catalogue is ready for it.
import { createStore } from './createStore'

export type ContentIntent = { action: 'content'; contentType: string; contentId: string }

type NotificationState = {
  pendingIntent: ContentIntent | null
  // The same notification is never opened twice.
  lastHandledId: string | null
  setPendingIntent(intent: ContentIntent | null, id?: string): void
  // False when this notification was handled before.
  markHandled(id?: string): boolean
}

export const notificationStore = createStore<NotificationState>((set, get) => ({
  pendingIntent: null,
  lastHandledId: null,
  setPendingIntent: (intent, id) => {
    if (intent === null) set({ pendingIntent: null })
    else if (id === undefined) set({ pendingIntent: intent })
    else if (id !== get().lastHandledId) set({ pendingIntent: intent, lastHandledId: id })
  },
  markHandled: id => {
    if (id === undefined) return true
    if (id === get().lastHandledId) return false
    set({ lastHandledId: id })
    return true
  },
}))

export const useNotificationStore = notificationStore

/** Tells a player when a notification is pressed: its title opens above the menu, which players cover. */
export const onNotificationPressed = (leave: () => void): (() => void) =>
  notificationStore.subscribe(({ pendingIntent }, before) => {
    if (pendingIntent && pendingIntent !== before.pendingIntent) leave()
  })
