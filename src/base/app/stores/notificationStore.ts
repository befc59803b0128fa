// An item that is to open as soon as possible, for example that of a pressed notification or a shared link.
import { createStore } from './createStore'

export type ContentIntent = { action: 'content'; contentType: string; contentId: string }

type NotificationState = {
  pendingIntent: ContentIntent | null
  // The last id that came with an intent, so that a notification isn't handled twice in a row.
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

/** Calls `leave` when there is a new item to open, because players that cover the menu have to close first. */
export const onNotificationPressed = (leave: () => void): (() => void) =>
  notificationStore.subscribe(({ pendingIntent }, before) => {
    if (pendingIntent && pendingIntent !== before.pendingIntent) leave()
  })
