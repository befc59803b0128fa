import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { retrieveJson, storeJson } from '../../base/app/stores/jsonStorage'
import { playerStore } from '../../base/app/stores/playerStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { searchStore } from '../../base/app/stores/searchStore'
import { inMemoryLocalStorage } from '../../base/host/stored/localStorage.fixture'
import { signOut } from './signOut'

test("a sign-out clears the account's data", () => {
  authStore.setState({ userId: 'demo', user: { username: 'demo' }, sessionJwt: 'token', walletBalance: 5 })
  appStore.setState({ product: {}, selectedLanguage: 'Deutsch' })
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'a' }], devices: [], payperview: {} })
  epgStore.getState().setEpgTv([{ i: 'ch1' }])
  const { trackStyle } = playerStore.getState()
  playerStore.setState({ trackStyle: { ...trackStyle, fontColor: 'red' }, reportData: { url: 'film?token=t' } })
  signOut()
  expect(playerStore.getState()).toMatchObject({ trackStyle, reportData: null })
  expect(authStore.getState()).toMatchObject({ userId: 'demo', user: null, sessionJwt: null, walletBalance: 0 })
  expect(appStore.getState()).toMatchObject({ product: null, selectedLanguage: 'Deutsch' })
  expect(profileStore.getState()).toMatchObject({ allProfiles: null, currentProfile: {} })
  expect(epgStore.getState().epgTv).toEqual([])
})

test.each([
  [{}, 'demo'],
  [{ enable_delete_userdata: true }, ''],
])(
  'with the settings %o, the stored credentials are "%s" after a sign-out, and searches are forgotten',
  async (settings, credentials) => {
    const storage = new Map<string, string>()
    vi.stubGlobal('window', { localStorage: inMemoryLocalStorage(storage) })
    appStore.getState().setApplication({ settings })
    authStore.setState({ userId: 'demo', pass: 'demo' })
    searchStore.setState({ query: 'harbour' })
    for (const key of ['UserID', 'Pass', 'SessionToken', 'last_ai_message', 'AutoLogin']) await storeJson(key, 'demo')
    signOut()
    expect(authStore.getState()).toMatchObject({ userId: credentials, pass: credentials })
    expect(searchStore.getState().query).toBe('')
    expect([await retrieveJson('UserID'), await retrieveJson('Pass')]).toEqual([credentials, credentials])
    expect([...storage]).toEqual([['androidtv:AutoLogin', 'false']])
    vi.unstubAllGlobals()
  },
)

test.each([
  [{}, 'demo', ''],
  [{ enable_delete_userdata: false }, 'demo', 'geheim'],
  [{ enable_delete_userdata: true }, '', ''],
])(
  'in a browser with the settings %o, the next sign-in form is prefilled with "%s" and "%s"',
  async (settings, userId, pass) => {
    stubPlatform('web')
    Object.assign(window, { localStorage: inMemoryLocalStorage(), document: new EventTarget() })
    const { appStore } = await import('../../base/app/stores/appStore')
    const { retrieveJson } = await import('../../base/app/stores/jsonStorage')
    const { rememberCredentials } = await import('./signIn/rememberAccount')
    const { prefilledAccount } = await import('./signInMethods/guestAccount')
    const { signOut } = await import('./signOut')
    appStore.getState().setApplication({ settings })
    rememberCredentials('demo', 'geheim')
    signOut()
    expect(prefilledAccount()).toEqual({ userId, pass })
    await vi.waitFor(async () =>
      expect([await retrieveJson('UserID'), await retrieveJson('Pass')]).toEqual([userId, pass]),
    )
    vi.unstubAllGlobals()
  },
)

test('a sign-out reloads the other tabs of the account, but no tab of another account', async () => {
  const channels = new Set<Channel>()
  class Channel {
    onmessage?: (event: { data: unknown }) => void
    constructor(readonly name: string) {
      channels.add(this)
    }
    postMessage(data: unknown): void {
      for (const other of channels) if (other !== this && other.name === this.name) other.onmessage?.({ data })
    }
  }
  vi.stubGlobal('BroadcastChannel', Channel)
  const openTab = async (account: string) => {
    const reload = vi.fn()
    vi.resetModules()
    vi.stubGlobal('window', {
      BroadcastChannel: Channel,
      localStorage: inMemoryLocalStorage(new Map()),
      location: { href: '', search: '', hash: '', reload },
    })
    const { signOut } = await import('./signOut')
    const { setOwner } = await import('../profiles/owner')
    setOwner(account)
    return { signOut, reload }
  }
  const others = [await openTab('demo'), await openTab('ann'), await openTab('')]
  const tab = await openTab('demo')
  // All tabs of this test use the window of the last one.
  const { reload } = tab
  tab.signOut()
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce())
  others[2]!.signOut()
  await new Promise(resolve => setTimeout(resolve, 10))
  expect(reload).toHaveBeenCalledOnce()
  vi.unstubAllGlobals()
})
