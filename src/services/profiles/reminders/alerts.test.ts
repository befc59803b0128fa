import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { localNotifications } from '../../../base/host/localNotifications'
import { type ReminderAlerts, startReminderAlerts } from './alerts'

const NOW = 1_900_000_000
const reminder = (i: string, startsIn: number, lasts = 1800) => ({
  program: { i, s: NOW + startsIn, e: NOW + startsIn + lasts },
})
const selectProfile = (id: string, ...reminders: object[]) =>
  profileStore.setState({ currentProfile: { id, reminders } })
const advance = (seconds: number) => vi.advanceTimersByTime(seconds * 1000)

let alerts: ReminderAlerts
/** Each entry is "id at seconds since `NOW`". */
let shown: string[]
const notifications = new Map<string, number>()

beforeEach(() => {
  vi.useFakeTimers({ now: NOW * 1000 })
  vi.spyOn(localNotifications, 'schedule').mockImplementation(({ id, time }) =>
    notifications.set(id, time / 1000 - NOW),
  )
  vi.spyOn(localNotifications, 'cancel').mockImplementation(id => notifications.delete(id))
  vi.spyOn(localNotifications, 'cancelAll').mockImplementation(() => notifications.clear())
  shown = []
  selectProfile('')
  alerts = startReminderAlerts(due => due && shown.push(`${due.program.i} at ${Date.now() / 1000 - NOW}`))
})
afterEach(() => alerts.stop())

const MONTH = 30 * 86_400

test.each([
  [[reminder('a', 600)], ['a at 480']],
  [[reminder('a', 60)], ['a at 5']],
  [[reminder('a', -100)], ['a at 5']],
  [
    [reminder('late', -121), reminder('over', -100, 50), reminder('ending', -100, 103), reminder('a', 600)],
    ['a at 480'],
  ],
  [[reminder('a', MONTH)], [`a at ${MONTH - 120}`]],
])('the reminders %j are shown as %j', (reminders, expected) => {
  selectProfile('anna', ...reminders)
  advance(MONTH)
  expect(shown).toEqual(expected)
})

test('the next reminder waits until the first one is dismissed, and none is shown twice to a profile', () => {
  const both = [reminder('b', 260), reminder('a', 200)]
  selectProfile('anna', ...both)
  advance(200)
  alerts.dismiss()
  advance(10)
  alerts.dismiss()
  advance(10)
  selectProfile('ben')
  selectProfile('anna', ...both)
  advance(10)
  expect(shown).toEqual(['a at 80', 'b at 205', 'a at 225'])
})

test('the reminders of three programmes that start at once are all shown in time, even without a response', () => {
  selectProfile('anna', reminder('a', 600), reminder('b', 600), reminder('c', 600))
  advance(1000)
  expect(shown).toEqual(['a at 480', 'b at 605', 'c at 670'])
})

test.each([
  ['a set-top box that starts with the time of the day before', -20 * 3600, 0],
  ['a set-top box with a clock that is days ahead', 48 * 3600, 0],
  ['a television that has slept for two hours', 0, 2 * 3600],
])('%s shows the reminder of a match before it starts', (_, startOffset, laterOffset) => {
  vi.setSystemTime((NOW + startOffset) * 1000)
  selectProfile('anna', reminder('match', 3 * 3600))
  advance(10)
  vi.setSystemTime((NOW + laterOffset) * 1000)
  advance(3 * 3600 - laterOffset)
  expect(shown).toEqual([expect.stringContaining('match')])
})

test("the reminder of a programme that was moved is shown at the time in today's guide", () => {
  const match = reminder('match', 600)
  selectProfile('anna', { ...match, channel: { _id: 'one' } }, reminder('other', 3000))
  advance(100)
  const { program } = reminder('match', 2400)
  epgStore.getState().setEpgTv([{ i: 'one', epg: [program] }])
  advance(2200)
  alerts.dismiss()
  advance(1000)
  expect(shown).toEqual(['match at 2280', 'other at 2880'])
  epgStore.getState().reset()
})

test('a dialog stays open until two minutes after the start, even if the guide contains its times as texts', () => {
  const { program } = reminder('a', 600)
  const dismissed = vi.fn()
  alerts.stop()
  alerts = startReminderAlerts(due => due ?? dismissed())
  selectProfile('anna', { program: { ...program, s: String(program.s), e: String(program.e) } })
  dismissed.mockClear()
  advance(719)
  expect(dismissed).not.toHaveBeenCalled()
  advance(1)
  expect(dismissed).toHaveBeenCalledOnce()
})

test('only the next reminder has a notification, until its dialog opens', () => {
  selectProfile('anna', reminder('a', 600))
  expect([...notifications]).toEqual([['a', 485]])
  selectProfile('anna', reminder('b', 900))
  expect([...notifications]).toEqual([['b', 785]])
  advance(780)
  expect([shown, [...notifications]]).toEqual([['b at 780'], []])
})
