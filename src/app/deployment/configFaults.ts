// What is wrong with the page's config.js, in words for whoever puts the application on a server.
import { config } from './config'
import { addresses, getGlobals } from './globals'

const PLATFORMS = ['web', 'android', 'ios', 'androidtv', 'firetv', 'tizen', 'webos', 'vidaa', 'vega', 'titanos']
// These work, though nobody is told to build for them.
const OTHER_PLATFORMS = ['tvos', 'macos', 'windows', 'linux', 'xbox', 'androidwear', 'tizenwatch', 'tizenmobile']

/** What nobody could sign in without. */
const NEEDED = ['contentCdn', 'storageCdn'] as const
const NEEDED_ENDPOINTS = ['appApi', 'authApi', 'proxy', 'resizerBase'] as const

/** None: the application can start. */
export function configFaults(): string[] {
  const known = addresses()
  const given = config('addresses')
  const faults = [...platformFaults(), ...NEEDED.flatMap(name => addressFaults(`addresses.${name}`, known[name]))]
  const { backendEnv } = getGlobals()
  const wanted = config('backendEnv') ?? ''
  // A tester's purchases would be real ones.
  if (wanted !== 'staging' && !['', 'prod', 'production'].includes(wanted.trim().toLowerCase()))
    faults.push(`backendEnv is "${wanted}", but can only be production or staging.`)
  if (given[backendEnv] === undefined) faults.push(`addresses.${backendEnv} is missing.`)
  else {
    const endpoints = known[backendEnv]
    faults.push(...NEEDED_ENDPOINTS.flatMap(name => addressFaults(`addresses.${backendEnv}.${name}`, endpoints[name])))
  }
  const misspelt = faults.length ? Object.keys(given).filter(name => !Object.hasOwn(known, name)) : []
  return [...faults, ...misspelt.map(name => `addresses.${name} is not known.`)]
}

function platformFaults(): string[] {
  const platform = config('PLATFORM')
  if (!platform || [...PLATFORMS, ...OTHER_PLATFORMS].includes(platform)) return []
  return [`PLATFORM is "${platform}", but can only be ${PLATFORMS.join(', ')}.`]
}

function addressFaults(name: string, address: string): string[] {
  if (!address) return [`${name} is missing.`]
  // Without its beginning, the name of a server is read as that of a folder.
  const isServerName = /^([^/]*[.:]|https?\/)/i.test(address) && !/^(https?:\/\/|\.)/.test(address)
  return isServerName ? [`${name} is "${address}", but has to begin with https://`] : []
}
