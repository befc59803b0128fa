import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readLaunchParameters } from './globals'

test.each([
  ['?packageid=com.demo.two!&staging=true', '', { packageId: 'com.demo.two', staging: true }],
  ['?packageid=', '', { packageId: undefined }],
  ['?packageid=../../secret', '', { packageId: undefined }],
  ['?packageid=a/b', '', { packageId: undefined }],
  ['?packageid=a%2Fb', '', { packageId: undefined }],
  ['?packageid=.', '', { packageId: undefined }],
  ['?backendEnv=%20Staging%20', '', { backendEnv: 'staging' }],
  ['?backendEnv=test', '', { backendEnv: undefined }],
  ['?staging=TRUE', '', { staging: false }],
  ['', '#/home?packageid=a&staging=true', { packageId: 'a', staging: true }],
  ['?packageid=a', '#/home?packageid=b', { packageId: 'a' }],
  ['', '#packageid=a', { packageId: undefined }],
])('the address %s%s launches with %o', (search, hash, expected) => {
  expect(readLaunchParameters({ search, hash })).toMatchObject(expected)
})

// The page's globals are read when the application loads.
async function startIn(page: object) {
  vi.stubGlobal('window', page)
  return (await import('./globals')).getGlobals()
}

beforeEach(() => vi.resetModules())
afterEach(() => vi.unstubAllGlobals())

const addresses = { production: { appApi: '/live' }, staging: { appApi: '/test' } }

test.each([
  [{ backendEnv: 'staging' }, 'staging', '/test'],
  [{ backendEnv: 'Staging' }, 'production', '/live'],
  [{ backendEnv: 'staging', location: { search: '?backendEnv=production', hash: '' } }, 'production', '/live'],
])('a page with %o talks to %s', async (page, backendEnv, AppApiUrl) => {
  expect(await startIn({ addresses, ...page })).toMatchObject({ backendEnv, AppApiUrl, ProxyUrl: '' })
})

test.each([
  ['contentCdn', '/content', '/content/'],
  ['contentCdn', 'HTTPS://content.test/', 'https://content.test/'],
  ['contentCdn', '', ''],
  ['cartBucket', 'https://{bucket}.test', 'https://{bucket}.test/'],
  ['storageCdn', 'https://storage.test/', 'https://storage.test'],
  ['speedTest', '/speed/', '/speed/'],
  ['profileImages', 'https://profile-images.', 'https://profile-images.'],
])('%s "%s" is %s, whatever slash it was given', async (name, given, expected) => {
  await startIn({ addresses: { [name]: given } })
  expect((await import('./globals')).addresses()).toMatchObject({ [name]: expected })
})

test("the page's texts replace those of the build, also when empty", async () => {
  const globals = await startIn({ AppName: '', uid: 7, AppPackageID: null })
  expect(globals).toMatchObject({ AppName: '', uid: '7', AppPackageID: 'com.velqora.apps', AppApiUrl: '' })
})

const endpoints = { appApi: '/api', authApi: '/api', proxy: '/proxy/', resizerBase: '/resizer' }
const complete = { production: endpoints, contentCdn: '/content', storageCdn: 'https://storage.test' }

test.each<[object, string[]]>([
  [{ PLATFORM: 'tizen', addresses: complete }, []],
  [{ addresses: complete }, []],
  [{ backendEnv: '', addresses: complete }, []],
  [{ backendEnv: 'Prod', addresses: complete }, []],
  [{ PLATFORM: 'Web', addresses: complete }, [expect.stringMatching(/^PLATFORM is "Web", but can only be web, /)]],
  [
    { addresses: { ...complete, production: undefined, prodution: endpoints } },
    ['addresses.production is missing.', 'addresses.prodution is not known.'],
  ],
  [{ backendEnv: 'staging', addresses: complete }, ['addresses.staging is missing.']],
  [
    { backendEnv: 'staging ', addresses: complete },
    ['backendEnv is "staging ", but can only be production or staging.'],
  ],
  [
    { addresses: { ...complete, production: { ...endpoints, authApi: 'https//auth.test' } } },
    ['addresses.production.authApi is "https//auth.test", but has to begin with https://'],
  ],
  [
    { addresses: { ...complete, contentCdn: 'content.test/a', production: { ...endpoints, proxy: '' } } },
    [
      'addresses.contentCdn is "content.test/a/", but has to begin with https://',
      'addresses.production.proxy is missing.',
    ],
  ],
])('a page with %o is told %o', async (page, faults) => {
  await startIn(page)
  expect((await import('./configFaults')).configFaults()).toEqual(faults)
})
