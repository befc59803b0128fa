import { afterEach, expect, test, vi } from 'vitest'
import { authStore } from '../app/stores/authStore'
import { applyLaunchSignIn, authorizationCode, takeSignInParameters } from './launchSignIn'

afterEach(() => vi.unstubAllGlobals())

/** Starts at this address. Gives the code, and the address that a reload would start at. */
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
  return { code: authorizationCode(), left: page.location.href.slice('https://tv.example'.length) }
}

test.each([
  ['/evergent?authCode=c0de%2B1&packageid=a', 'c0de+1', '/?packageid=a'],
  ['/app/evergent#/home', '', '/app/#/home'],
  ['/app/?authCode=c0de', 'c0de', '/app/'],
  ['/app/?packageid=evergent', undefined, '/app/?packageid=evergent'],
])('%s has the code "%s" from an outside provider, and a reload has none', (href, code, left) => {
  expect(startAt(href)).toEqual({ code, left })
  expect(startAt(left)).toEqual({ code: undefined, left })
})

const ANN = { userId: 'ann', pass: 'geheim', autoLogin: true }

test.each([
  ['', 'ann'],
  ['ann', 'ann'],
  ['demo', 'demo'],
])('a link with the account "ann", where "%s" is remembered, begins with "%s"', (userId, begins) => {
  authStore.setState({ userId, pass: userId && 'old', autoLogin: false, appId: '' })
  startAt('/?username=ann&password=geheim&service=two')
  applyLaunchSignIn()
  const offered = { ...ANN, appId: 'two' }
  const isAsked = begins !== 'ann'
  expect(authStore.getState()).toMatchObject(isAsked ? { userId, pass: 'old', offeredSignIn: offered } : offered)
  authStore.getState().reset()
})
