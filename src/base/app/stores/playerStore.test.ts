/*
 * Checks the order of store update and event, and the merging of report data.
 */
import { expect, test } from 'vitest'
import { Event } from '../event'
import { playerStore } from './playerStore'

test('a forced seek emits its event after the store was updated', () => {
  const events: unknown[] = []
  // Reads the store inside the handler: an emit before the update would record [0, null].
  Event.subscribe('onSeekPositionUpdate', position => events.push([position, playerStore.getState().seekPosition]))
  playerStore.getState().setForcedSeekPosition(0)
  playerStore.getState().setForcedSeekPosition(null)
  // Position 0 counts as a seek, while null only resets the position without an event.
  expect(events).toEqual([[0, 0]])
  expect(playerStore.getState().seekPosition).toBeNull()
})

test('report data accumulates until it is cleared', () => {
  const { setReportData } = playerStore.getState()
  setReportData({ a: 1 })
  setReportData({ b: 2 })
  expect(playerStore.getState().reportData).toEqual({ a: 1, b: 2 })
  setReportData(null)
  setReportData({ c: 3 })
  expect(playerStore.getState().reportData).toEqual({ c: 3 })
})
