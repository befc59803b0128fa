// What is fixed for a build, and what the hosting page and its launch address put in its place.
import { version } from '../../../package.json'
import { pageAddress, platformName } from '../../host/page'
import type { PlainObject } from '../../schemas/values'
import { config } from './config'

export const BUILD_GLOBALS = {
  PLATFORM: platformName(),
  AppName: 'Velqora',
  AppPackageID: 'com.velqora.apps',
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
  // How the addresses of the service that resizes profile pictures begin.
  'profileImages',
  'adServer',
  'pixel',
  'licences',
  'store',
  // A file that is large enough to time its download.
  'speedTest',
] as const
const AS_GIVEN = ['proxy', 'profileImages', 'speedTest']
// What is put behind them begins without a slash; behind all others, with one.
const FOLDERS = ['contentCdn', 'cartBucket', 'profileBucket']

type Endpoints = Record<(typeof ENDPOINTS)[number], string>
export type Addresses = Record<BackendEnvironment, Endpoints> & Record<(typeof SERVICES)[number], string>

const pageAddresses = readAddresses(config('addresses'))

/** Every base address of the service that the page gives; those it leaves out are empty texts. */
export const addresses = (): Addresses => pageAddresses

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
  if (AS_GIVEN.includes(key) || address === '') return address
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

/** A fragment that holds a route followed by a query carries parameters too; the address's own query comes first. */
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

// The package id becomes part of request paths and file names, so an address may not smuggle a path into it.
function isPackageId(text: string): boolean {
  return /^[A-Za-z0-9._-]+$/.test(text) && !text.includes('..') && text !== '.'
}

export function getGlobals() {
  const wanted = config('backendEnv') ?? BUILD_GLOBALS.backendEnv
  const backendEnv = launch.backendEnv ?? (wanted === 'staging' ? 'staging' : 'production')
  const endpoints = BACKEND_ENDPOINTS[backendEnv]
  return {
    AppName: config('AppName') ?? BUILD_GLOBALS.AppName,
    AppPackageID: launch.packageId ?? config('AppPackageID') ?? BUILD_GLOBALS.AppPackageID,
    App_Version: BUILD_GLOBALS.App_Version,
    uid: config('uid') ?? BUILD_GLOBALS.uid,
    DefaultLanguage: BUILD_GLOBALS.DefaultLanguage,
    DeepLinkName: config('DeepLinkName') ?? BUILD_GLOBALS.DeepLinkName,
    // The package whose watchlist is marked by a plus in the menu.
    PlusWatchlistPackageID: config('PlusWatchlistPackageID') ?? 'com.zintra.apps',
    // An account with this in its name may use a browser whatever its product says. Empty: none may.
    QaAccountMarker: config('QaAccountMarker') ?? '_qa',
    // What the service gets in place of a new customer's mobile number, where the form doesn't ask for one.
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
