import { expect, onTestFinished, test, vi } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import { loadCatalogue } from '../../../account/loadCatalogue'
import { createNewProfileStripped } from '../../../profiles/newProfile'
import { setOwner } from '../../../profiles/owner'
import { registerAdapters } from '../../adapters/registerAdapters'
import { files, stubStorage } from '../../storage.fixture'

const publish = (bundle: string, ...ids: string[]) =>
  files.set(`movies/bundles/${bundle}_bundle_v3.json`, [
    { categories: [{ category_id: bundle, movies: ids.map(_id => ({ _id, name: _id, images: {} })) }] },
  ])

test.each<[string, () => void]>([
  ['the catalogue lacks it for some minutes', () => publish('own', 'm1')],
  [
    'the account lacks its bundle for some minutes',
    () => authStore.setState({ user: { username: 'demo', extra_products: [] } }),
  ],
])('a film stays among the favourites and keeps its playback position when %s', async (_, lose) => {
  registerAdapters()
  stubStorage(['Movies'])
  onTestFinished(() => void vi.unstubAllGlobals())
  const extra = { product: { _id: 'p2', items: { bundles: { movies: ['extra'] } } } }
  authStore.setState({ user: { username: 'demo', extra_products: [extra] } })
  appStore.setState({ product: { bundles: { movies: ['own'] } }, countryIso2: 'NL' })
  publish('own', 'm1', 'm2')
  publish('extra', 'm3')
  setOwner('demo')
  const film = (_id: string) => ({ _id, name: _id, images: {} })
  const watched = (_id: string) => ({ ...film(_id), kind: 'scalar', progress: { position: 3000, duration: 6000 } })
  profileStore.getState().setProfile({
    ...createNewProfileStripped('a1', 0),
    favorites: { movies: [film('m2'), film('m3')] },
    watchings: { movies: [watched('m2'), watched('m3')] },
  } as never)
  const profileLists = () => {
    const { favorites, watchings } = profileStore.getState().currentProfile
    return [favorites?.movies, watchings?.movies]
  }
  await loadCatalogue()
  const before = profileLists()
  expect(before).toMatchObject([
    [{}, {}],
    [{}, {}],
  ])
  lose()
  await loadCatalogue()
  expect(profileLists()).toEqual(before)
})
