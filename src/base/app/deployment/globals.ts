// The settings of the build, of the page's config.js, and of the launch address.
import { version } from '../../../../package.json'
import { pageAddress, platformName } from '../../host/page'
import type { PlainObject } from '../../schemas/values'
import { config } from './config'

export const BUILD_GLOBALS = {
  PLATFORM: platformName(),
  AppName: 'Velqora',
  App_Version: version,
  uid: '11',
  DefaultLanguage: 'English',
  DeepLinkName: 'velqora',
  backendEnv: 'production',
  isStaging: false,
}

type BackendEnvironment = 'production' | 'staging'

const ENDPOINTS = ['appApi', 'authApi', 'reportingApi', 'proxy', 'resizerBase'] as const
const SERVICES = [
  'contentCdn',
  'storageCdn',
  'cartBucket',
  'profileBucket',
  // Addresses that contain this text belong to the service that resizes profile images.
  'profileImages',
  'adServer',
  'pixel',
  'licences',
  'store',
  // A file that is large enough to measure the network's speed.
  'speedTest',
] as const
const USED_UNCHANGED = ['proxy', 'profileImages', 'speedTest']
// These addresses get a final slash.
const FOLDERS = ['contentCdn', 'cartBucket', 'profileBucket']

type Endpoints = Record<(typeof ENDPOINTS)[number], string>
export type Addresses = Record<BackendEnvironment, Endpoints> & Record<(typeof SERVICES)[number], string>

const pageAddresses = readAddresses(config('addresses'))

/** Missing addresses are empty strings. */
export const addresses = (): Addresses => pageAddresses

/** Empty without a `base`, as a relative URL would send the request to the page's own server. */
export const joinUrl = (base: string | undefined, path: string): string => (base ? base + path : '')

export const BACKEND_ENDPOINTS: Record<BackendEnvironment, Endpoints> = {
  production: pageAddresses.production,
  staging: pageAddresses.staging,
}

function readAddresses(given: PlainObject): Addresses {
  return {
    production: textsOf(member(given, 'production'), ENDPOINTS),
    staging: textsOf(member(given, 'staging'), ENDPOINTS),
    ...textsOf(given, SERVICES),
  }
}

function textsOf<K extends string>(record: unknown, keys: readonly K[]): Record<K, string> {
  const texts = keys.map(key => [key, withSlash(key, textOf(member(record, key)) ?? '')])
  return Object.fromEntries(texts) as Record<K, string>
}

function withSlash(key: string, given: string): string {
  const address = given.replace(/^https?:/i, scheme => scheme.toLowerCase())
  if (USED_UNCHANGED.includes(key) || address === '') return address
  return address.replace(/\/+$/, '') + (FOLDERS.includes(key) ? '/' : '')
}

function member(record: unknown, key: string): unknown {
  return (record as Record<string, unknown> | null | undefined)?.[key]
}

function textOf(value: unknown): string | undefined {
  return value == null ? undefined : String(value)
}

type LaunchParameters = { packageId?: string; backendEnv?: BackendEnvironment; staging: boolean }

const launch = readLaunchParameters(pageAddress())

/**
 * The parameters may also be in the fragment, as in `#/home?staging=true`, but the address's own query has priority.
 */
export function readLaunchParameters(address: { search: string; hash: string } | undefined): LaunchParameters {
  if (!address) return { staging: false }
  const routeQuery = address.hash.indexOf('?')
  const query = new URLSearchParams(address.search)
  const fragment = new URLSearchParams(routeQuery < 0 ? '' : address.hash.slice(routeQuery))
  const parameter = (name: string) => query.get(name) ?? fragment.get(name) ?? ''

  const packageId = parameter('packageid').replace(/!$/, '')
  const backendEnv = parameter('backendEnv').trim().toLowerCase()
  return {
    packageId: isPackageId(packageId) ? packageId : undefined,
    backendEnv: backendEnv === 'staging' || backendEnv === 'production' ? backendEnv : undefined,
    staging: parameter('staging') === 'true',
  }
}

// The package id is part of request paths, so an address must not be able to add folders to it.
function isPackageId(text: string): boolean {
  return /^[A-Za-z0-9._-]+$/.test(text) && !text.includes('..') && text !== '.'
}

export function getGlobals() {
  const environment = config('backendEnv') ?? BUILD_GLOBALS.backendEnv
  const backendEnv = launch.backendEnv ?? (environment === 'staging' ? 'staging' : 'production')
  const endpoints = BACKEND_ENDPOINTS[backendEnv]
  return {
    AppName: config('AppName') ?? BUILD_GLOBALS.AppName,
    AppPackageID: launch.packageId ?? config('AppPackageID') ?? '',
    App_Version: BUILD_GLOBALS.App_Version,
    uid: config('uid') ?? BUILD_GLOBALS.uid,
    DefaultLanguage: BUILD_GLOBALS.DefaultLanguage,
    DeepLinkName: config('DeepLinkName') ?? BUILD_GLOBALS.DeepLinkName,
    // The package whose watchlist has a plus icon in the menu.
    PlusWatchlistPackageID: config('PlusWatchlistPackageID') ?? 'com.zintra.apps',
    // Accounts with this text in their user name may use a desktop browser even if their product doesn't allow it.
    QaAccountMarker: config('QaAccountMarker') ?? '_qa',
    // The registration form sends this as the mobile number if the customer hasn't entered one.
    PlaceholderMobile: config('PlaceholderMobile') ?? '',
    backendEnv,
    AppApiUrl: endpoints.appApi,
    AppReportingUrl: endpoints.reportingApi,
    AuthApiUrl: endpoints.authApi,
    ProxyUrl: endpoints.proxy,
    ResizerBase: endpoints.resizerBase,
    isStaging: launch.staging || config('isStaging') || BUILD_GLOBALS.isStaging,
  }
}
