import { beforeEach, expect, test, vi } from 'vitest'
import { Navigation } from '../../base/app/routes/navigation'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { openActorFromCast, openContributorScreen } from './contributorScreens'

const opened: string[] = []
const stored = () => contentStore.getState().contributorNav

beforeEach(() => {
  opened.length = 0
  contentStore.getState().reset()
  authStore.setState({ profiled: true })
  appStore.getState().setApplication({ screens: [{ type: 'Actor Details' }, { type: 'Artist Details' }] })
  vi.spyOn(Navigation, 'push').mockImplementation(name => void opened.push(name))
  vi.spyOn(Navigation, 'getCurrentRoute').mockImplementation(() => ({ key: '', name: opened.at(-1) ?? 'Movie' }))
})

test('a page opens only for a signed-in viewer, and for a person with a name whose kind has a page in the descriptor', () => {
  openActorFromCast({ role: 'Extra' })
  openContributorScreen({ name: 'Ann' }, 'athletes')
  openContributorScreen({ name: 'Ann' }, 'hosts')
  authStore.setState({ profiled: false })
  openContributorScreen({ name: 'Ann' }, 'actors')
  expect([opened, stored().item]).toEqual([[], null])
})

test("a person's open page isn't opened again, but that of another person, or of the same one as an artist, is", () => {
  openContributorScreen({ _id: '1', name: 'Ann' }, '')
  openActorFromCast({ name: ' Ann ' })
  expect(opened).toEqual(['Actor'])
  openContributorScreen({ _id: '2', name: 'Ann' }, 'actors')
  openContributorScreen({ _id: '2', name: 'Ann' }, 'artists')
  expect(opened).toEqual(['Actor', 'Actor', 'Artist'])
})

test("a person's page shows a role only if it is opened from a cast", () => {
  openActorFromCast({ name: 'Ann', image: '', photo: 'ann.jpg', charname: 'Ida' })
  expect(stored()).toEqual({ source: 'actors', item: { _id: '', name: 'Ann', image: 'ann.jpg', role: 'Ida' } })
  openContributorScreen({ name: 'Bo', role: 'Actor' })
  expect(stored().item).toEqual({ name: 'Bo' })
})
