// An item that is to open as soon as possible, for example that of a pressed notification or a shared link.
import { createStore } from './createStore'

export type ContentIntent = { action: 'content'; contentType: string; contentId: string }

type NotificationState = {
  pendingIntent: ContentIntent | null
  // The id of the last notification, so that it isn't handled twice.
  lastHandledId: string | null
  setPendingIntent(intent: ContentIntent | null, id?: string): void
}

export const notificationStore = createStore<NotificationState>((set, get) => ({
  pendingIntent: null,
  lastHandledId: null,
  setPendingIntent: (intent, id) => {
    if (intent === null) set({ pendingIntent: null })
    else if (id === undefined) set({ pendingIntent: intent })
    else if (id !== get().lastHandledId) set({ pendingIntent: intent, lastHandledId: id })
  },
}))

export const useNotificationStore = notificationStore

/**
 * Calls the listener when there is an item to open, for example from a notification. A player that covers the menu has
 * to close first, because the item only opens while the menu is in front.
 */
export const onNotificationPressed = (leave: () => void): (() => void) =>
  notificationStore.subscribe(({ pendingIntent }, before) => {
    if (pendingIntent && pendingIntent !== before.pendingIntent) leave()
  })
