import { expect, test } from 'vitest'
import { Event } from '../event'
import { playerStore } from './playerStore'

test('a forced seek is announced once the store has it', () => {
  const heard: unknown[] = []
  Event.subscribe('onSeekPositionUpdate', position => heard.push([position, playerStore.getState().seekPosition]))
  playerStore.getState().setForcedSeekPosition(0)
  playerStore.getState().setForcedSeekPosition(null)
  expect(heard).toEqual([[0, 0]])
  expect(playerStore.getState().seekPosition).toBeNull()
})

test('report data gathers until it is cleared', () => {
  const { setReportData } = playerStore.getState()
  setReportData({ a: 1 })
  setReportData({ b: 2 })
  expect(playerStore.getState().reportData).toEqual({ a: 1, b: 2 })
  setReportData(null)
  setReportData({ c: 3 })
  expect(playerStore.getState().reportData).toEqual({ c: 3 })
})
