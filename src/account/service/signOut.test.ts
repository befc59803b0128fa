import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { epgStore } from '../../app/stores/epgStore'
import { profileStore } from '../../app/stores/profileStore'
import { signOut } from './signOut'

test('nothing of the account stays for the next one', () => {
  authStore.setState({ userId: 'demo', user: { username: 'demo' }, sessionJwt: 'token', walletBalance: 5 })
  appStore.setState({ product: {}, selectedLanguage: 'Deutsch' })
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'a' }], devices: [], payperview: {} })
  epgStore.getState().setEpgTv([{ i: 'ch1' }])
  signOut()
  expect(authStore.getState()).toMatchObject({ userId: 'demo', user: null, sessionJwt: null, walletBalance: 0 })
  expect(appStore.getState()).toMatchObject({ product: null, selectedLanguage: 'Deutsch' })
  expect(profileStore.getState()).toMatchObject({ allProfiles: null, currentProfile: {} })
  expect(epgStore.getState().epgTv).toEqual([])
})
