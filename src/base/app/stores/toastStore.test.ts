/*
 * Checks the defaults of a toast and its replacement by the next.
 */
import { expect, test } from 'vitest'
import { toastStore } from './toastStore'

test('a new toast replaces the visible one', () => {
  const { showToast, hideToast } = toastStore.getState()
  showToast('saved')
  const first = toastStore.getState().current
  expect(first).toMatchObject({ messageKey: 'saved', variant: 'success', literal: false, durationMs: 5000 })
  // The key is the same, but the id rises by one, which tells the two toasts apart.
  showToast('saved', 'error', { subtitle: 'why', durationMs: 100 })
  expect(toastStore.getState().current).toMatchObject({
    id: first!.id + 1,
    variant: 'error',
    subtitleKey: 'why',
    subtitleLiteral: false,
    durationMs: 100,
  })
  hideToast()
  expect(toastStore.getState().current).toBeNull()
})
