import dayjs from 'dayjs'
import 'dayjs/locale/de'
import { afterEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { getMessages } from '../profiles/messages'
import { getSubscriberMessages, messageDate, resolveMessageDescription } from './messages'

vi.mock('../profiles/messages', () => ({ getMessages: vi.fn() }))
vi.mock('../profiles/owner', () => ({ getOwner: () => 'demo' }))
afterEach(() => void dayjs.locale('en'))

const renewal = { type: 'renewal_reminders', subject: 'Soon', content: 'It goes on.', timestamp: 526_219_200 }
const news = { type: 'information', subject: 'News', content: 'Hello', timestamp: 1 }

test('a renewal reminder is only shown if it is the newest message', async () => {
  vi.mocked(getMessages).mockResolvedValue([news, renewal])
  expect(await getSubscriberMessages()).toEqual({ subject: 'Soon', timestamp: 526_219_200, message: 'It goes on.' })
  for (const messages of [[], [renewal, news]]) {
    vi.mocked(getMessages).mockResolvedValue(messages)
    expect(await getSubscriberMessages()).toBeUndefined()
  }
})

test.each([
  ['2026-03-05', 'Mar 5, 2026'],
  ['', ''],
  ['soon', ''],
  [undefined, ''],
])('the date %j of a message is shown as %j', (date, shown) => expect(messageDate(date)).toBe(shown))

test("a message is shown in the viewer's language, or else in the first that it has", () => {
  const translations = [
    { name: 'English', description: 'Hello' },
    { name: 'Deutsch', description: 'Hallo' },
    { name: 'Dansk' },
  ]
  const shown = ['Deutsch', 'Dansk', 'Suomi'].map(selectedLanguage => {
    appStore.setState({ selectedLanguage })
    return resolveMessageDescription(translations)
  })
  expect([...shown, resolveMessageDescription([])]).toEqual(['Hallo', 'Hello', 'Hello', ''])
})
