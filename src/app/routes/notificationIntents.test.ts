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
const catalogueChanges = (...films: { _id: string }[]) => {
  for (const each of films) items.set(each._id, each)
  contentStore.setState({})
}
const notify = (contentType = 'Movies') => {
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

test('an item opens as soon as the catalogue has it, once', () => {
  notify()
  expect(isPending()).toBe(true)
  catalogueChanges(film)
  catalogueChanges({ _id: 'other' })
  expect(navigateToDetails.mock.calls).toEqual([[film]])
  expect(isPending()).toBe(false)
})

test('an item waits behind a player until the menu is back', () => {
  catalogueChanges(film)
  Navigation.push(ScreenNames.Movie_Player)
  notify()
  vi.advanceTimersByTime(20_000)
  expect(navigateToDetails).not.toHaveBeenCalled()
  Navigation.goBack()
  expect(navigateToDetails).toHaveBeenCalledWith(film)
})

test('what the catalogue does not have says so: at once, or after 15 seconds of an empty one', () => {
  notify()
  vi.advanceTimersByTime(14_999)
  expect(isPending()).toBe(true)
  expect(toastStore.getState().current).toBeNull()
  vi.advanceTimersByTime(1)
  expect(isPending()).toBe(false)
  expect(toastStore.getState().current?.messageKey).toBe('title_unavailable')

  catalogueChanges({ _id: 'other' })
  notify()
  expect(isPending()).toBe(false)
  notify('No such type')
  expect(isPending()).toBe(false)
  expect(navigateToDetails).not.toHaveBeenCalled()
})

test('a wait that was ended opens nothing', () => {
  notify()()
  catalogueChanges(film)
  vi.advanceTimersByTime(20_000)
  expect(navigateToDetails).not.toHaveBeenCalled()
})

test('only a message that names a title counts, and only once', () => {
  const titleAfter = (data: object, id?: string) => {
    notificationStore.getState().setPendingIntent(null)
    handlePushMessage({ id, data: { ...data } })
    return notificationStore.getState().pendingIntent?.contentId
  }
  const film = { action: 'content', contentType: 'Movies', contentId: 'film' }
  expect(titleAfter({ ...film, contentId: 7 })).toBeUndefined()
  expect(titleAfter({ ...film, action: 'open' })).toBeUndefined()
  expect([titleAfter(film, 'a'), titleAfter(film, 'a'), titleAfter(film, 'b')]).toEqual(['film', undefined, 'film'])
})
