import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Event } from '../../../base/app/event'
import { Navigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore, getHydratedBundles } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { toastStore } from '../../../base/app/stores/toastStore'
import { setTranslations } from '../../../base/app/texts/texts'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import type { Profile } from '../../../base/schemas/profiles'
import { abandonSignIn } from '../../account/signIn/signInGuard'
import { signOutRevokedDevice } from '../../account/signOutFlow'
import { recordCatalogueLoad } from '../../content/catalogue/loadResults'
import { recordStaleEntries } from '../lists/staleEntries'
import { getLocalProfile, getProfile, getProfiles } from '../profileDocuments'
import { whenPositionsLoaded } from './otherDevices'
import { refreshScreenCategories } from './profileCategories'
import { selectProfile } from './selectProfile'

const host = vi.hoisted(() => ({ notify: (_state: 'active' | 'background') => {} }))
vi.mock('../../../base/host/appState', async original => ({
  ...(await original<object>()),
  onAppState: (notify: typeof host.notify) => Object.assign(host, { notify }) && (() => {}),
}))
vi.mock('../../account/signOutFlow')
vi.mock('../profileDocuments')
vi.mock('../lists/staleEntries')

const largeSubtitles = { ...playerStore.getState().defaultTrackStyle, fontSize: '150%' }
const anna: Profile = { id: 'a', clock: 'AM/PM', trackStyle: largeSubtitles }
const ben: Profile = { id: 'b' }
const reset = vi.spyOn(Navigation, 'reset')

const select = (profile: Profile, more = {}) =>
  selectProfile(profile, {
    signal: new AbortController().signal,
    askAboutRailOrder: async () => true,
    ...more,
  })
const currentId = () => profileStore.getState().currentProfile.id
const filmCategories = () =>
  getHydratedBundles('Movies').categories.map(({ customName, items }) => [customName, items.map(({ _id }) => _id)])

const setSettings = (settings: AppDescriptor['settings']) => appStore.setState({ application: { settings } })

beforeEach(async () => {
  vi.clearAllMocks()
  setSettings({ allow_favorites: true, allow_watchlist: true })
  setTranslations([{ language: 'English', translations: { watchlist: 'Watchlist', favorites: 'Favorites' } }])
  vi.mocked(getProfile).mockResolvedValue({})
  vi.mocked(getProfiles).mockResolvedValue(undefined)
  deviceStore.setState({ isConnectedToNetwork: true })
  profileStore.getState().reset()
  profileStore.getState().setAllProfiles({ profiles: [anna, ben] })
  const content = contentStore.getState()
  content.reset()
  await content.setBundlesByConfig('Movies', { categories: [{ _id: 'all', movies: [{ _id: 'm1' }, { _id: 'm2' }] }] })
  await content.setBundlesByConfig('Series', { categories: [{ _id: 'all', series: [{ _id: 's1' }] }] })
  recordCatalogueLoad('Movies', 'complete')
  recordCatalogueLoad('Series', 'incomplete')
})

test("a profile's categories and settings replace those of the previous profile", async () => {
  vi.mocked(getProfile).mockResolvedValueOnce({
    haveFavorites: ['Movies'],
    haveWatchlist: ['Movies'],
    favorites: { movies: ['m2', 'gone', { _id: 'm1' }] },
    watchings: { movies: [{ _id: 'm1' }] },
    customCategories: [
      { name: 'Older', contentType: 'Movies', content: ['m1'] },
      { name: 'Newer', contentType: 'Movies', content: ['m2'] },
    ],
  })
  await select(anna)
  expect(filmCategories()).toEqual([
    ['Watchlist', ['m1']],
    ['Favorites', ['m2', 'm1']],
    ['Newer', ['m2']],
    ['Older', ['m1']],
    [undefined, ['m1', 'm2']],
  ])
  expect(deviceStore.getState().clockSetting).toBe('hh:mm A')
  expect(playerStore.getState().trackStyle.fontSize).toBe('150%')

  await select(ben)
  expect(filmCategories()).toEqual([[undefined, ['m1', 'm2']]])
  expect(deviceStore.getState().clockSetting).toBe('HH:mm')
  expect(playerStore.getState().trackStyle.fontSize).toBe('100%')
  expect(reset).toHaveBeenLastCalledWith({ routes: [{ name: 'Home' }] })
})

test('a language that the operator no longer offers does not replace the current one', async () => {
  appStore
    .getState()
    .setApplication({ settings: { languages: [{ name: 'English' }, { name: 'Deutsch', code: 'de' }] } })
  await select({ ...anna, language: 'Deutsch' })
  await select({ ...ben, language: 'Français' })
  expect(appStore.getState()).toMatchObject({ selectedLanguage: 'Deutsch', selectedLanguageCode: 'de' })
  // The operator sets no code for this language.
  await select({ ...anna, language: 'English' })
  // The table of language codes may have to load first.
  await vi.waitFor(() => expect(appStore.getState().selectedLanguageCode).toBe('en'), 10_000)
})

test('the categories of a list disappear when the operator disables it', async () => {
  const profile = { haveFavorites: ['Movies'], haveWatchlist: ['Movies'], favorites: { movies: ['m1'] }, watchings: {} }
  vi.mocked(getProfile).mockResolvedValue({ ...profile, watchings: { movies: [{ _id: 'm2' }] } })
  setSettings({ allow_watchlist: true })
  await select(anna)
  expect(filmCategories().map(([name]) => name)).toEqual(['Watchlist', undefined])
  setSettings({ allow_favorites: true })
  await select(ben)
  expect(filmCategories().map(([name]) => name)).toEqual(['Favorites', undefined])
})

test('the selected category stays selected when a profile adds its own, even without ids', async () => {
  const named = (t: string, _id: string) => ({ translations: [{ l: 'English', t }], movies: [{ _id }] })
  await contentStore
    .getState()
    .setBundlesByConfig('Movies', { categories: [named('Action', 'm1'), named('Comedy', 'm2')] })
  await select(anna)
  contentStore.getState().setNavigationState('Movies', { categoryIndex: 1 })
  refreshScreenCategories('Movies', { haveFavorites: ['Movies'], favorites: { movies: ['m1'] } })
  expect(filmCategories().map(([name]) => name)).toEqual(['Favorites', undefined, undefined])
  expect(contentStore.getState().movieNav.categoryIndex).toBe(2)
})

test("a profile keeps its selected category and the assistant's last message, and no other profile gets them", async () => {
  const remembered = () => [
    contentStore.getState().channelNav.categoryIndex,
    contentStore.getState().lastAiMessage?.message,
  ]
  await select(anna)
  contentStore.getState().setChannelNav({ categoryIndex: 3 })
  contentStore.setState({ lastAiMessage: { message: 'Try again', ts: 1, profileId: 'a' } })
  await select(anna)
  expect(remembered()).toEqual([3, 'Try again'])
  await select(ben)
  expect(remembered()).toEqual([0, undefined])
})

test('a profile that is chosen offline has nothing of the previous one, and gets its own lists once connected', async () => {
  const withFavorite = (id: string, film: string) => ({ id, haveFavorites: ['Movies'], favorites: { movies: [film] } })
  vi.mocked(getProfile).mockResolvedValueOnce(withFavorite('a', 'm1'))
  await select(anna)
  deviceStore.setState({ isConnectedToNetwork: false })
  vi.mocked(getProfile).mockResolvedValueOnce(undefined)
  await select(ben)
  expect(filmCategories()).toEqual([[undefined, ['m1', 'm2']]])

  const connectAgain = () => {
    deviceStore.setState({ isConnectedToNetwork: false })
    deviceStore.setState({ isConnectedToNetwork: true })
  }
  authStore.setState({ user: {} })
  vi.mocked(getProfile).mockRejectedValueOnce(new Error('unreachable')).mockResolvedValueOnce(withFavorite('b', 'm2'))
  connectAgain()
  await vi.waitFor(() => expect(recordStaleEntries).toHaveBeenCalledTimes(2))
  // A page is open, and keeps the category that it shows.
  vi.spyOn(Navigation, 'canGoBack').mockReturnValueOnce(true)
  connectAgain()
  await vi.waitFor(() => expect(filmCategories()[0]).toEqual(['Favorites', ['m2']]))
  expect(contentStore.getState().movieNav.categoryIndex).toBe(1)
  expect(profileStore.getState().currentProfile.favorites).toEqual({ movies: ['m2'] })

  vi.mocked(getProfile).mockClear()
  connectAgain()
  expect(getProfile).not.toHaveBeenCalled()
})

test('a viewer who returns after a while gets the changes of other devices', async () => {
  const watchedTo = (position: number) => ({ id: 'a', watchings: { movies: [{ _id: 'm1', position, duration: 900 }] } })
  const watchedEntry = () => profileStore.getState().currentProfile.watchings?.movies?.[0]
  const returnAfter = (seconds: number) => {
    host.notify('background')
    vi.setSystemTime(Date.now() + seconds * 1000)
    host.notify('active')
  }
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  vi.mocked(getProfile).mockResolvedValue(watchedTo(100))
  const rated = { _id: 's1', parental: { ratings: [{ iso3: 'NLD', rating: '18' }] } }
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  await contentStore.getState().setBundlesByConfig('Series', { categories: [{ _id: 'all', series: [rated] }] })
  recordCatalogueLoad('Series', 'complete')
  const menus = [{ name: 'Movies' }, { name: 'Series' }]
  const agerating = { ratings: [{ name: '18', type: 'Adults 18+' }] }
  appStore.setState({ originalMenus: menus, application: { menus, settings: { agerating } } } as never)
  onTestFinished(() => appStore.setState({ originalMenus: [] }))
  await select(anna)
  expect(appStore.getState().application.menus).toEqual(menus)
  vi.mocked(getProfile).mockClear().mockResolvedValue(watchedTo(500))
  vi.mocked(getProfiles).mockResolvedValue({
    profiles: [
      { ...anna, parental: { index: 1 }, clock: '24 Hour', trackStyle: { ...largeSubtitles, fontSize: '75%' } },
      { ...ben, locked: true },
    ],
  })
  returnAfter(30)
  expect(getProfile).not.toHaveBeenCalled()

  returnAfter(90)
  await vi.waitFor(() => expect(watchedEntry()).toMatchObject({ position: 500 }))
  expect(profileStore.getState()).toMatchObject({
    currentProfile: { parental: { index: 1 } },
    allProfiles: { profiles: [{}, { locked: true }] },
  })
  expect(appStore.getState().application.menus).toEqual([{ name: 'Movies' }])
  expect([deviceStore.getState().clockSetting, playerStore.getState().trackStyle.fontSize]).toEqual(['HH:mm', '75%'])

  // First another device is revoked, then this one.
  deviceStore.setState({ uniqueId: 'tv' })
  const { profiles } = profileStore.getState().allProfiles ?? {}
  for (const uuid of ['phone', 'tv']) {
    expect(signOutRevokedDevice).not.toHaveBeenCalled()
    vi.mocked(getProfiles).mockResolvedValue({ profiles, devices: [{ uuid, logout: true }] })
    returnAfter(90)
    await vi.waitFor(() => expect(authStore.getState().devices).toMatchObject([{ uuid }]))
  }
  expect(signOutRevokedDevice).toHaveBeenCalledOnce()

  // While the application stays open, a page that opens after two minutes loads the changes.
  vi.mocked(getProfile).mockClear().mockResolvedValue(watchedTo(600))
  const openPageAfter = (seconds: number) => {
    vi.setSystemTime(Date.now() + seconds * 1000)
    Event.emit('routeChange', { route: 'Movie_Player' })
  }
  openPageAfter(110)
  expect(getProfile).not.toHaveBeenCalled()
  openPageAfter(20)
  openPageAfter(20)
  await whenPositionsLoaded()
  expect(watchedEntry()).toMatchObject({ position: 600 })
  expect(getProfile).toHaveBeenCalledOnce()

  // The device wakes up without a connection, and connects a moment later.
  vi.mocked(getProfile).mockResolvedValue(watchedTo(700))
  deviceStore.setState({ isConnectedToNetwork: false })
  returnAfter(90)
  deviceStore.setState({ isConnectedToNetwork: true })
  await vi.waitFor(() => expect(watchedEntry()).toMatchObject({ position: 700 }))
})

test('only titles that are known to be missing and past reminders are removed', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const now = Math.floor(Date.now() / 1000)
  vi.mocked(getProfile).mockResolvedValue({
    favorites: { movies: ['m1', 'gone'], series: ['not loaded'], channels: ['no list'] },
    watchings: { movies: [{ _id: 'left' }], recordings: [{ _id: 'recorded' }] },
    reminders: [
      { program: { i: 'over', e: now - 86_400 } },
      { program: { i: 'over too', e: String(now - 86_400) } },
      { program: { i: 'due', e: now - 86_399 } },
      { program: { i: 'open' } },
    ],
  })
  await select(anna)
  expect(recordStaleEntries).toHaveBeenCalledWith({
    day: Math.floor(now / 86_400),
    missing: ['favorites/movies/gone', 'watchings/movies/left'],
    found: [],
    reminders: ['over', 'over too'],
  })

  // After an hour, the lists may contain titles that are newer than the loaded catalogue.
  vi.setSystemTime(Date.now() + 3600_000)
  await select(anna)
  expect(recordStaleEntries).toHaveBeenLastCalledWith(expect.objectContaining({ missing: [] }))
})

test('a profile can be chosen although its lists cannot be read, and gets them as soon as they can', async () => {
  const searches = () => profileStore.getState().currentProfile.searches
  const toastKey = () => toastStore.getState().current?.messageKey
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  toastStore.getState().hideToast()
  const unreadable = new Error('no document')
  vi.mocked(getLocalProfile).mockResolvedValue({ searches: ['kept'] })
  vi.mocked(getProfile)
    .mockRejectedValueOnce(unreadable)
    .mockResolvedValue({ id: 'a', searches: ['stored'] })
  await select(anna)
  await vi.advanceTimersByTimeAsync(0)
  expect([searches(), toastKey()]).toEqual([['stored'], undefined])

  vi.mocked(getProfile).mockRejectedValue(unreadable)
  await select(anna)
  await vi.advanceTimersByTimeAsync(60_000)
  expect([searches(), toastKey()]).toEqual([['kept'], 'lists_unreadable'])
  vi.mocked(getProfile).mockResolvedValue({ id: 'a', searches: ['stored'] })
  await vi.advanceTimersByTimeAsync(120_000)
  expect(searches()).toEqual(['stored'])
})

test('the picker opens when another device has deleted the current profile, but not before the film has ended', async () => {
  await select(anna)
  const route = vi.spyOn(Navigation, 'getCurrentRoute').mockReturnValue({ key: '', name: 'Movie_Player' })
  onTestFinished(() => route.mockRestore())
  profileStore.getState().setAllProfiles({ profiles: [ben] })
  expect(currentId()).toBe('a')
  route.mockReturnValue({ key: '', name: 'Movie' })
  Event.emit('routeChange', { route: 'Movie' })
  expect(currentId()).toBeUndefined()
  expect(reset).toHaveBeenLastCalledWith({ routes: [{ name: 'Profiles' }] })
  expect(toastStore.getState().current?.messageKey).toBe('profile_deleted')
})

test('a selection during which the viewer signs out changes nothing', async () => {
  const selection = select(anna)
  abandonSignIn()
  await selection
  expect(currentId()).toBeUndefined()
  expect(reset).not.toHaveBeenCalled()
})

test('after a launch from a notification or the home screen, no first page is opened', async () => {
  await select(anna, { hasLaunchIntent: true })
  expect(currentId()).toBe('a')
  expect(reset).not.toHaveBeenCalled()
})
