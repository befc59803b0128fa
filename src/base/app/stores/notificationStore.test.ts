/*
 * Follows one store through calls with and without an id.
 */
import { expect, test } from 'vitest'
import { notificationStore } from './notificationStore'

test('a notification is handled only once', () => {
  const { setPendingIntent } = notificationStore.getState()
  const intent = (contentId: string) => ({ action: 'content', contentType: 'Movies', contentId }) as const
  const pending = () => notificationStore.getState().pendingIntent?.contentId

  setPendingIntent(intent('a'), 'P')
  setPendingIntent(intent('b'), 'P')
  expect(pending()).toBe('a')
  // Null clears the intent but not the remembered id "P", so "c" is dropped, while "d" has no id
  // to compare.
  setPendingIntent(null)
  setPendingIntent(intent('c'), 'P')
  expect(pending()).toBeUndefined()
  setPendingIntent(intent('d'))
  expect(pending()).toBe('d')
})
