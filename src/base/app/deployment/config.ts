// Reads the entries of the deployment's config.js.
import { pageGlobal } from '../../host/page'
import { isPlainObject, type PlainObject } from '../../schemas/values'

const text = (value: unknown) => (value == null ? undefined : String(value))
const record = (value: unknown): PlainObject => (isPlainObject(value) ? value : {})

/** Converts the entries of config.js, whose values may have any type. */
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

export const config = <Name extends keyof typeof READERS>(name: Name) =>
  READERS[name](pageGlobal(name)) as ReturnType<(typeof READERS)[Name]>

/** Whether config.js has set none of its entries, as when it is missing or has a syntax error. */
export const isConfigMissing = () => Object.keys(READERS).every(name => pageGlobal(name) === undefined)
