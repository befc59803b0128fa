import { expect, onTestFinished, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { stubStorage } from '../content/storage.fixture'
import { manageWatching } from '../profiles/lists/watchings'
import { createNewProfileStripped } from '../profiles/newProfile'
import { setOwner } from '../profiles/owner'
import type { ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'
import { saveReelProgress } from './useWatchingSync'

test('swiping past twenty reels removes neither a begun series nor a chosen reel from the watchlist', () => {
  registerAdapters()
  stubStorage()
  onTestFinished(() => void vi.unstubAllGlobals())
  appStore.setState(({ application }) => ({ application: { ...application, settings: { allow_watchlist: true } } }))
  setOwner('demo')
  profileStore.getState().setProfile(createNewProfileStripped('a1', 0))
  const reel = (_id: string) => ({ _id, _contentType: 'Verticals' })
  const verticalsEpisode = { _id: 'e3', childIndex: 3 }
  void manageWatching({ data: reel('begun'), isWatching: false, duration: 60, position: 40, verticalsEpisode })
  void manageWatching({ data: reel('chosen'), isWatching: false })
  const watchlist = () => profileStore.getState().currentProfile.watchings?.verticals?.map(({ _id }) => _id)
  expect(watchlist()).toEqual(['chosen', 'begun'])
  for (let count = 0; count < 20; count++) {
    const id = `r${count}`
    const episodes = [{ _id: `${id}e`, number: 1 }]
    // The reel was in view for a quarter of a second.
    verticalReelsStore.getState().setEpisodeProgress(id, `${id}e`, 0.25, 30)
    saveReelProgress(
      { container: { _id: id }, episodes, key: id, hasFailed: false } as unknown as ReelsFeedItem,
      `${id}e`,
    )
  }
  expect(watchlist()).toEqual(['chosen', 'begun'])
})
