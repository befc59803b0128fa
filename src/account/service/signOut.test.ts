import { expect, test, vi } from 'vitest'
import { retrieveJson, storeJson } from '../../app/jsonStorage'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { epgStore } from '../../app/stores/epgStore'
import { playerStore } from '../../app/stores/playerStore'
import { profileStore } from '../../app/stores/profileStore'
import { searchStore } from '../../app/stores/searchStore'
import { localStorageOf } from '../../host/stored/localStorage.fixture'
import { signOut } from './signOut'

test('nothing of the account stays for the next one', () => {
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
  'with the settings %o the credentials are "%s" afterwards, and no trace of searches stays',
  async (settings, left) => {
    const kept = new Map<string, string>()
    vi.stubGlobal('window', { localStorage: localStorageOf(kept) })
    appStore.getState().setApplication({ settings })
    authStore.setState({ userId: 'demo', pass: 'demo' })
    searchStore.setState({ query: 'harbour' })
    for (const key of ['UserID', 'Pass', 'SessionToken', 'last_ai_message', 'AutoLogin']) await storeJson(key, 'demo')
    signOut()
    expect(authStore.getState()).toMatchObject({ userId: left, pass: left })
    expect(searchStore.getState().query).toBe('')
    expect([await retrieveJson('UserID'), await retrieveJson('Pass')]).toEqual([left, left])
    expect([...kept]).toEqual([['androidtv:AutoLogin', 'false']])
    vi.unstubAllGlobals()
  },
)
