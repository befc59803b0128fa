// Finds mistakes in the deployment's settings, and describes them for the person who deploys the application.
import type { AppDescriptor } from '../../schemas/descriptor'
import { config } from './config'
import { addresses, getGlobals } from './globals'

const PLATFORMS = ['web', 'android', 'ios', 'androidtv', 'firetv', 'tizen', 'webos', 'vidaa', 'vega', 'titanos']
// Platforms that config.js may name as well, but that the error message doesn't suggest.
const OTHER_PLATFORMS = ['tvos', 'macos', 'windows', 'linux', 'xbox', 'androidwear', 'tizenwatch', 'tizenmobile']

const NEEDED = ['contentCdn', 'storageCdn'] as const
const NEEDED_ENDPOINTS = ['appApi', 'authApi', 'proxy', 'resizerBase'] as const

export function configFaults(): string[] {
  const parsedAddresses = addresses()
  const givenAddresses = config('addresses')
  const { AppPackageID, backendEnv } = getGlobals()
  const faults = [
    ...platformFaults(),
    ...(AppPackageID ? [] : ['AppPackageID is missing.']),
    ...NEEDED.flatMap(name => addressFaults(`addresses.${name}`, parsedAddresses[name])),
  ]
  const environment = config('backendEnv') ?? ''
  // A misspelt "staging" would select production, where a tester's purchases cost real money.
  if (environment !== 'staging' && !['', 'prod', 'production'].includes(environment.trim().toLowerCase()))
    faults.push(`backendEnv is "${environment}". It must be production or staging.`)
  if (givenAddresses[backendEnv] === undefined) faults.push(`addresses.${backendEnv} is missing.`)
  else {
    const endpoints = parsedAddresses[backendEnv]
    faults.push(...NEEDED_ENDPOINTS.flatMap(name => addressFaults(`addresses.${backendEnv}.${name}`, endpoints[name])))
  }
  const misspelt = faults.length
    ? Object.keys(givenAddresses).filter(name => !Object.hasOwn(parsedAddresses, name))
    : []
  return [...faults, ...misspelt.map(name => `addresses.${name} is not a known setting.`)]
}

function platformFaults(): string[] {
  const platform = config('PLATFORM')
  if (!platform || [...PLATFORMS, ...OTHER_PLATFORMS].includes(platform)) return []
  return [`PLATFORM is "${platform}". It must be one of: ${PLATFORMS.join(', ')}.`]
}

function addressFaults(name: string, address: string): string[] {
  if (!address) return [`${name} is missing.`]
  // Reports a server's name without https://, because browsers would take it for a path or a scheme.
  const isServerName = /^([^/]*[.:]|https?\/)/i.test(address) && !/^(https?:\/\/|\.)/.test(address)
  return isServerName ? [`${name} is "${address}". It must start with https://`] : []
}

/** Describes an incomplete `storage.profiles` in the descriptor. */
export function profileStorageFault({ storage }: AppDescriptor): string | undefined {
  const bucket = storage?.profiles
  if (!bucket || Array.isArray(bucket)) return undefined
  const missing = (['bucketName', 'region'] as const).find(name => !bucket[name])
  return missing && `storage.profiles has no ${missing}: profiles are read unsigned.`
}
