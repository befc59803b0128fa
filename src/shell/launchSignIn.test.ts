import { afterEach, expect, test, vi } from 'vitest'
import { authStore } from '../base/app/stores/authStore'
import { applyLaunchSignIn, authorizationCode, takeSignInParameters } from './launchSignIn'

afterEach(() => vi.unstubAllGlobals())

/** Returns the authorization code, and the address with which a reload would start. */
function startAt(href: string) {
  const page = {
    location: new URL(href, 'https://tv.example'),
    history: {
      state: null,
      replaceState: (_: unknown, __: string, next: URL) => Object.assign(page, { location: next }),
    },
  }
  vi.stubGlobal('window', page)
  takeSignInParameters()
  return { code: authorizationCode(), remaining: page.location.href.slice('https://tv.example'.length) }
}

test.each([
  ['/evergent?authCode=c0de%2B1&packageid=a', 'c0de+1', '/?packageid=a'],
  ['/app/evergent#/home', '', '/app/#/home'],
  ['/app/?authCode=c0de', 'c0de', '/app/'],
  ['/app/?packageid=evergent', undefined, '/app/?packageid=evergent'],
])('the address %s has the code "%s" from an identity provider, and a reload has none', (href, code, remaining) => {
  expect(startAt(href)).toEqual({ code, remaining })
  expect(startAt(remaining)).toEqual({ code: undefined, remaining })
})

const ANN = { userId: 'ann', pass: 'geheim', autoLogin: true }

test.each([
  ['', 'ann'],
  ['ann', 'ann'],
  ['demo', 'demo'],
])('if the account "%s" is remembered, a link with the account "ann" starts with "%s"', (userId, initialAccount) => {
  authStore.setState({ userId, pass: userId && 'old', autoLogin: false, appId: '' })
  startAt('/?username=ann&password=geheim&service=two')
  applyLaunchSignIn()
  const offered = { ...ANN, appId: 'two' }
  const needsConfirmation = initialAccount !== 'ann'
  expect(authStore.getState()).toMatchObject(
    needsConfirmation ? { userId, pass: 'old', offeredSignIn: offered } : offered,
  )
  authStore.getState().reset()
})
