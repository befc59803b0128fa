import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { epgStore } from '../../../app/stores/epgStore'
import { profileStore } from '../../../app/stores/profileStore'
import { localNotifications } from '../../../host/localNotifications'
import { type ReminderAlerts, startReminderAlerts } from './reminderAlerts'

const NOW = 1_900_000_000
const reminder = (i: string, startsIn: number, lasts = 1800) => ({
  program: { i, s: NOW + startsIn, e: NOW + startsIn + lasts },
})
const hold = (id: string, ...reminders: object[]) => profileStore.setState({ currentProfile: { id, reminders } })
const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000)

let alerts: ReminderAlerts
/** Each as "id at seconds from the start". */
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
  hold('')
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
])('%j comes up as %j', (reminders, expected) => {
  hold('anna', ...reminders)
  pass(MONTH)
  expect(shown).toEqual(expected)
})

test('the next one waits until the first is dismissed, and none comes twice to one profile', () => {
  const both = [reminder('b', 260), reminder('a', 200)]
  hold('anna', ...both)
  pass(200)
  alerts.dismiss()
  pass(10)
  alerts.dismiss()
  pass(10)
  hold('ben')
  hold('anna', ...both)
  pass(10)
  expect(shown).toEqual(['a at 80', 'b at 205', 'a at 225'])
})

test('three programmes that begin at once are all told before it is too late, though nobody answers', () => {
  hold('anna', reminder('a', 600), reminder('b', 600), reminder('c', 600))
  pass(1000)
  expect(shown).toEqual(['a at 480', 'b at 605', 'c at 670'])
})

// Nobody touches the device meanwhile.
test.each([
  ['a box that starts by the clock of the day before, until it is told the time', -20 * 3600, 0],
  ['a box whose clock is days ahead', 48 * 3600, 0],
  ['a television that has slept for two hours', 0, 2 * 3600],
])('%s reminds of the match before it begins', (_, startsOff, jumpsTo) => {
  vi.setSystemTime((NOW + startsOff) * 1000)
  hold('anna', reminder('match', 3 * 3600))
  pass(10)
  vi.setSystemTime((NOW + jumpsTo) * 1000)
  pass(3 * 3600 - jumpsTo)
  expect(shown).toEqual([expect.stringContaining('match')])
})

test("a programme that has moved since comes up at the time of today's guide", () => {
  const own = reminder('match', 600)
  hold('anna', { ...own, channel: { _id: 'one' } }, reminder('other', 3000))
  pass(100)
  const { program } = reminder('match', 2400)
  epgStore.getState().setEpgTv([{ i: 'one', epg: [program] }])
  pass(2200)
  alerts.dismiss()
  pass(1000)
  expect(shown).toEqual(['match at 2280', 'other at 2880'])
  epgStore.getState().reset()
})

test('a dialog stays until the programme runs, also where the guide writes its times as texts', () => {
  const { program } = reminder('a', 600)
  const dismissed = vi.fn()
  alerts.stop()
  alerts = startReminderAlerts(due => due ?? dismissed())
  hold('anna', { program: { ...program, s: String(program.s), e: String(program.e) } })
  dismissed.mockClear()
  pass(719)
  expect(dismissed).not.toHaveBeenCalled()
  pass(1)
  expect(dismissed).toHaveBeenCalledOnce()
})

test('only the next reminder has a notification, until its dialog comes up', () => {
  hold('anna', reminder('a', 600))
  expect([...notifications]).toEqual([['a', 485]])
  hold('anna', reminder('b', 900))
  expect([...notifications]).toEqual([['b', 785]])
  pass(780)
  expect([shown, [...notifications]]).toEqual([['b at 780'], []])
})
