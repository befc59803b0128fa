import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

// The timeout is long, because each case loads the application again.
vi.setConfig({ testTimeout: 30_000 })
afterEach(() => vi.unstubAllGlobals())

const TO_WATCH = { login: 'Loader', connect: 'Loader', provider: 'Loader', guest: 'Loader', code: 'Code' } as const

test.each([
  ['web', '', TO_WATCH],
  ['web', '?connect=true', { ...TO_WATCH, login: 'LoginCode', connect: 'LoginCode' }],
  ['tizen', '?connect=true', { ...TO_WATCH, login: 'LoginCode' }],
] as const)('on %s with the query "%s", the sign-in pages lead to %j', async (platform, search, expected) => {
  stubPlatform(platform)
  Object.assign(window, { location: { href: `https://tv.example/${search}`, search, hash: '' } })
  const { Navigation, startNavigation } = await import('../../base/app/routes/navigation')
  const { openAfterSignIn } = await import('./openAfterSignIn')
  startNavigation('Login')
  for (const page of ['login', 'connect', 'provider', 'guest', 'code'] as const) {
    Navigation.reset({ routes: [{ name: 'Login' }] })
    const stays = openAfterSignIn(page)
    expect([page, Navigation.getCurrentRoute()?.name]).toEqual([page, expected[page]])
    expect(Navigation.canGoBack()).toBe(stays)
  }
})
