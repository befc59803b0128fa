// Who can sign in: one account for each state that an account can be in. All have the password "demo".
import { accountFolder, hasNewAccount, matchesSavedPassword } from './newAccounts'
import { productName, SPORTS_PRODUCT } from './products'

interface Account {
  status?: string
  /** Unix seconds. */
  expire?: number
  deleted?: boolean
  disabled?: boolean
  /** Credits in the wallet before anything was bought. */
  balance?: number
  product?: string
}

const FAR_AWAY = 1893456000

const ACCOUNTS: Record<string, Account> = {
  demo: {},
  trial: { status: 'trial' },
  gracing: { status: 'gracing' },
  pending: { status: 'pending' },
  expired: { status: 'expired', expire: 1767225600 },
  suspended: { status: 'suspended' },
  cancelled: { status: 'cancelled' },
  // The application doesn't know this status.
  frozen: { status: 'frozen' },
  disabled: { disabled: true },
  gone: { deleted: true },
  // These differ by their documents.
  full: { product: 'p7' },
  fresh: {},
  old: {},
  kicked: {},
  // Is asked whether its rails are to follow its taste.
  undecided: {},
  notv: { product: 'p3' },
  abroad: { product: 'p4' },
  office: { product: 'p5' },
  poor: { balance: 2 },
  twelve: { balance: 12 },
  // Names with these endings are treated in their own way by the application.
  demo_qa: { product: 'p6' },
  demo_review: {},
}

export const isBuiltIn = (username: string) => Object.hasOwn(ACCOUNTS, username)

/** By the name of the folder that holds the account's documents. */
export const isBuiltInFolder = (folder: string) => Object.keys(ACCOUNTS).some(name => accountFolder(name) === folder)

/** Those that viewers have made count too. */
export const accountExists = (dataFolder: string, username: string): boolean =>
  isBuiltIn(username) || matchesSavedPassword(dataFolder, username, '') !== undefined

/** Also by an account whose documents would lie in the same folder. */
export function isUsernameTaken(dataFolder: string, username: string): boolean {
  const folder = accountFolder(username)
  return !folder || isBuiltInFolder(folder) || hasNewAccount(dataFolder, folder)
}

export const isRightPassword = (dataFolder: string, username: string, password: string): boolean =>
  matchesSavedPassword(dataFolder, username, password) ?? (isBuiltIn(username) && password === 'demo')

const stateOf = (username: string): Account => (isBuiltIn(username) ? ACCOUNTS[username]! : {})

export const balanceOf = (username: string, spent: number): number => (stateOf(username).balance ?? 25) - spent

/** The record of an account. */
export function accountOf(username: string, spent: number) {
  const account = stateOf(username)
  const { status = 'active', expire = FAR_AWAY, deleted = false, disabled = false, product = 'p1' } = account
  return {
    username,
    status,
    expire,
    deleted,
    crm: 'One',
    customer: {
      _id: `customer-${username}`,
      first_name: 'Anna',
      last_name: 'Demo',
      email: `${username}@example.org`,
      phone: '',
      billing_country: 'NLD',
      billing_currency: 'EUR',
      shopping_cartName: 'demo',
      disabled,
      is_deleted: deleted,
    },
    base_product: { product: { _id: product, name: productName(product) } },
    extra_products: username === 'demo' ? [{ product: SPORTS_PRODUCT }] : [],
    wallet: { balance: balanceOf(username, spent), enabled: true },
    tokens: [],
    country: 'Netherlands',
    city: 'Amsterdam',
    latitude: '52.3740',
    longitude: '4.8897',
  }
}
