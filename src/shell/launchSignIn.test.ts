import { afterEach, expect, test, vi } from 'vitest'
import { providerCode, takeSignInParameters } from './launchSignIn'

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
  return { code: providerCode(), left: page.location.href.slice('https://tv.example'.length) }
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
