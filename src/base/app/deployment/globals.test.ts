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
])('the address %s%s has the launch parameters %o', (search, hash, expected) => {
  expect(readLaunchParameters({ search, hash })).toMatchObject(expected)
})

async function loadGlobals(page: object) {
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
])('a page with %o uses the %s service', async (page, backendEnv, AppApiUrl) => {
  expect(await loadGlobals({ addresses, ...page })).toMatchObject({ backendEnv, AppApiUrl, ProxyUrl: '' })
})

test.each([
  ['contentCdn', '/content', '/content/'],
  ['contentCdn', 'HTTPS://content.test/', 'https://content.test/'],
  ['contentCdn', '', ''],
  ['cartBucket', 'https://{bucket}.test', 'https://{bucket}.test/'],
  ['storageCdn', 'https://storage.test/', 'https://storage.test'],
  ['speedTest', '/speed/', '/speed/'],
  ['profileImages', 'https://profile-images.', 'https://profile-images.'],
])(
  'the address of %s, "%s", is read as "%s", with or without the trailing slash that its requests need',
  async (name, given, expected) => {
    await loadGlobals({ addresses: { [name]: given } })
    expect((await import('./globals')).addresses()).toMatchObject({ [name]: expected })
  },
)

test('values in config.js replace those of the build, even if they are empty', async () => {
  const globals = await loadGlobals({ AppName: '', uid: 7, AppPackageID: null })
  expect(globals).toMatchObject({ AppName: '', uid: '7', AppPackageID: '', AppApiUrl: '' })
})

const endpoints = { appApi: '/api', authApi: '/api', proxy: '/proxy/', resizerBase: '/resizer' }
const complete = { production: endpoints, contentCdn: '/content', storageCdn: 'https://storage.test' }

test.each<[object, string[]]>([
  [{ PLATFORM: 'tizen', addresses: complete }, []],
  [{ addresses: complete }, []],
  [{ backendEnv: '', addresses: complete }, []],
  [{ backendEnv: 'Prod', addresses: complete }, []],
  [{ PLATFORM: 'Web', addresses: complete }, [expect.stringMatching(/^PLATFORM is "Web". It must be one of: web, /)]],
  [
    { addresses: { ...complete, production: undefined, prodution: endpoints } },
    ['addresses.production is missing.', 'addresses.prodution is not a known setting.'],
  ],
  [{ backendEnv: 'staging', addresses: complete }, ['addresses.staging is missing.']],
  [{ backendEnv: 'staging ', addresses: complete }, ['backendEnv is "staging ". It must be production or staging.']],
  [
    { addresses: { ...complete, production: { ...endpoints, authApi: 'https//auth.test' } } },
    ['addresses.production.authApi is "https//auth.test". It must start with https://'],
  ],
  [
    { addresses: { ...complete, contentCdn: 'content.test/a', production: { ...endpoints, proxy: '' } } },
    [
      'addresses.contentCdn is "content.test/a/". It must start with https://',
      'addresses.production.proxy is missing.',
    ],
  ],
  [{ AppPackageID: undefined, addresses: complete }, ['AppPackageID is missing.']],
  [{ AppPackageID: '', addresses: complete }, ['AppPackageID is missing.']],
  [{ AppPackageID: '', location: { search: '?packageid=com.example.tv', hash: '' }, addresses: complete }, []],
])('a page with %o reports the mistakes %o', async (page, faults) => {
  await loadGlobals({ AppPackageID: 'com.example.tv', ...page })
  expect((await import('./configFaults')).configFaults()).toEqual(faults)
})

test.each([
  [{ bucketName: 'profiles', region: 'eu' }, undefined],
  [undefined, undefined],
  [[], undefined],
  [{ bucketName: 'profiles' }, 'storage.profiles has no region: profiles are read unsigned.'],
  [{ bucketName: '', region: 'eu' }, 'storage.profiles has no bucketName: profiles are read unsigned.'],
])('the profile storage %j has the fault %s', async (profiles, fault) => {
  const { profileStorageFault } = await import('./configFaults')
  expect(profileStorageFault({ storage: { profiles } })).toBe(fault)
})
