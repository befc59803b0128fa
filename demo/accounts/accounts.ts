// The built-in accounts. Their initial password is "demo".

import { productName, SPORTS_PRODUCT } from './products'
import { accountFolder, isRegisteredAccountFolder, matchesSavedPassword } from './registeredAccounts'

interface Account {
  status?: string
  /** Unix seconds. */
  expire?: number
  deleted?: boolean
  disabled?: boolean
  /** Credits in the wallet before the first purchase. */
  balance?: number
  product?: string
}

const FAR_FUTURE = 1893456000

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
  // These accounts have special documents.
  full: { product: 'p7' },
  fresh: {},
  old: {},
  kicked: {},
  // Its first profile is asked whether rails may be personalised.
  undecided: {},
  notv: { product: 'p3' },
  abroad: { product: 'p4' },
  office: { product: 'p5' },
  poor: { balance: 2 },
  twelve: { balance: 12 },
  // The application recognises the suffixes of testers (`_qa`) and of reviewers of application stores (`_review`).
  demo_qa: { product: 'p6' },
  demo_review: {},
}

export const isBuiltInAccount = (username: string) => Object.hasOwn(ACCOUNTS, username)

/** Whether this folder holds the documents of a built-in account. */
export const isBuiltInAccountFolder = (folder: string) =>
  Object.keys(ACCOUNTS).some(name => accountFolder(name) === folder)

export const accountExists = (dataFolder: string, username: string): boolean =>
  isBuiltInAccount(username) || matchesSavedPassword(dataFolder, username, '') !== undefined

/** User names that only differ in punctuation share a folder of documents, so these count as taken too. */
export function isUsernameTaken(dataFolder: string, username: string): boolean {
  const folder = accountFolder(username)
  return !folder || isBuiltInAccountFolder(folder) || isRegisteredAccountFolder(dataFolder, folder)
}

export const isRightPassword = (dataFolder: string, username: string, password: string): boolean =>
  matchesSavedPassword(dataFolder, username, password) ?? (isBuiltInAccount(username) && password === 'demo')

const stateOf = (username: string): Account => (isBuiltInAccount(username) ? ACCOUNTS[username]! : {})

export const balanceOf = (username: string, spent: number): number => (stateOf(username).balance ?? 25) - spent

/** The account as the response to a sign-in contains it. */
export function accountOf(username: string, spent: number) {
  const account = stateOf(username)
  const { status = 'active', expire = FAR_FUTURE, deleted = false, disabled = false, product = 'p1' } = account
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
