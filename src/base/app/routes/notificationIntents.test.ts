import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { registerContentType } from '../items/contentAdapters'
import { contentStore } from '../stores/contentStore'
import { notificationStore } from '../stores/notificationStore'
import { toastStore } from '../stores/toastStore'
import { Navigation, startNavigation } from './navigation'
import { handlePushMessage, openWhenReady } from './notificationIntents'
import { ScreenNames } from './screenNames'

const items = new Map<string, object>()
const navigateToDetails = vi.fn()
registerContentType({
  type: 'Movies',
  playerRoute: ScreenNames.Movie_Player,
  aliases: [],
  getFlatList: () => items,
  linkTarget: (id: string) => items.has(id) && { item: items.get(id), open: () => navigateToDetails(items.get(id)) },
} as never)

const film = { _id: 'film' }
const addToCatalogue = (...films: { _id: string }[]) => {
  for (const each of films) items.set(each._id, each)
  contentStore.setState({})
}
const openNotification = (contentType = 'Movies') => {
  const intent = { action: 'content', contentType, contentId: 'film' } as const
  notificationStore.getState().setPendingIntent(intent)
  return openWhenReady(intent)
}
const isPending = () => notificationStore.getState().pendingIntent !== null

let closeNavigation: () => void
beforeEach(() => {
  vi.useFakeTimers()
  items.clear()
  navigateToDetails.mockClear()
  closeNavigation = startNavigation(ScreenNames.Language)
  Navigation.reset({ routes: [{ name: ScreenNames.Home }] })
})
afterEach(() => {
  closeNavigation()
  vi.useRealTimers()
})

test('a title opens once, as soon as the catalogue contains it', () => {
  openNotification()
  expect(isPending()).toBe(true)
  addToCatalogue(film)
  addToCatalogue({ _id: 'other' })
  expect(navigateToDetails.mock.calls).toEqual([[film]])
  expect(isPending()).toBe(false)
})

test('a title opens only after the player in front has closed', () => {
  addToCatalogue(film)
  Navigation.push(ScreenNames.Movie_Player)
  openNotification()
  vi.advanceTimersByTime(20_000)
  expect(navigateToDetails).not.toHaveBeenCalled()
  Navigation.goBack()
  expect(navigateToDetails).toHaveBeenCalledWith(film)
})

test("a message says that a title isn't in the catalogue, but only after 15 seconds if that is still empty", () => {
  openNotification()
  vi.advanceTimersByTime(14_999)
  expect(isPending()).toBe(true)
  expect(toastStore.getState().current).toBeNull()
  vi.advanceTimersByTime(1)
  expect(isPending()).toBe(false)
  expect(toastStore.getState().current?.messageKey).toBe('title_unavailable')

  addToCatalogue({ _id: 'other' })
  openNotification()
  expect(isPending()).toBe(false)
  openNotification('No such type')
  expect(isPending()).toBe(false)
  expect(navigateToDetails).not.toHaveBeenCalled()
})

test('a cancelled notification opens nothing', () => {
  openNotification()()
  addToCatalogue(film)
  vi.advanceTimersByTime(20_000)
  expect(navigateToDetails).not.toHaveBeenCalled()
})

test('a push message is used only if it names a title, and only once', () => {
  const pendingTitleAfter = (data: object, id?: string) => {
    notificationStore.getState().setPendingIntent(null)
    handlePushMessage({ id, data: { ...data } })
    return notificationStore.getState().pendingIntent?.contentId
  }
  const film = { action: 'content', contentType: 'Movies', contentId: 'film' }
  expect(pendingTitleAfter({ ...film, contentId: 7 })).toBeUndefined()
  expect(pendingTitleAfter({ ...film, action: 'open' })).toBeUndefined()
  expect([pendingTitleAfter(film, 'a'), pendingTitleAfter(film, 'a'), pendingTitleAfter(film, 'b')]).toEqual([
    'film',
    undefined,
    'film',
  ])
})
