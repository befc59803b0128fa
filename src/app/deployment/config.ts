// The deployment's config.js. Whatever it says is read here, but for what `src/host` needs to know of the page itself.
import { pageGlobal } from '../../host/page'
import { isPlainObject, type PlainObject } from '../../schemas/values'

const text = (value: unknown) => (value == null ? undefined : String(value))
const record = (value: unknown): PlainObject => (isPlainObject(value) ? value : {})

/** The entries that there are, and their form. What has another form counts as left out. */
const FORMS = {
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

export const config = <Name extends keyof typeof FORMS>(name: Name) =>
  FORMS[name](pageGlobal(name)) as ReturnType<(typeof FORMS)[Name]>

/** Whether there is nothing of it at all: the file is missing, or isn't JavaScript. */
export const isConfigMissing = () => Object.keys(FORMS).every(name => pageGlobal(name) === undefined)
