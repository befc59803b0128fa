// Reads the deployment's config.js. Only `src/base/host` reads some of its entries directly, because it can't import
// this file.
import { pageGlobal } from '../../host/page'
import { isPlainObject, type PlainObject } from '../../schemas/values'

const text = (value: unknown) => (value == null ? undefined : String(value))
const record = (value: unknown): PlainObject => (isPlainObject(value) ? value : {})

/**
 * The entries of config.js, each with the function that reads its value. Values of an unexpected type are converted or
 * ignored.
 */
const READERS = {
  PLATFORM: text,
  AppName: text,
  AppPackageID: text,
  uid: text,
  DeepLinkName: text,
  PlusWatchlistPackageID: text,
  QaAccountMarker: text,
  PlaceholderMobile: text,
  WidevineKeySystem: text,
  backendEnv: text,
  isStaging: Boolean,
  updates: (value: unknown) => value === true,
  crashReports: record,
  bugReports: record,
  addresses: record,
  profiles: record,
  debug: record,
}

/** The value of an entry of config.js. */
export const config = <Name extends keyof typeof READERS>(name: Name) =>
  READERS[name](pageGlobal(name)) as ReturnType<(typeof READERS)[Name]>

/** True if config.js is missing or has a syntax error, so that none of its entries exist. */
export const isConfigMissing = () => Object.keys(READERS).every(name => pageGlobal(name) === undefined)
