// Who can sign in: one account for each state that an account can be in. All have the password "demo".
import { productName, SPORTS } from './products'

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
  notv: { product: 'p3' },
  abroad: { product: 'p4' },
  office: { product: 'p5' },
  poor: { balance: 2 },
  twelve: { balance: 12 },
  // Names with these endings are treated in their own way by the application.
  demo_qa: { product: 'p6' },
  demo_review: {},
}

/** Nothing for a name that has no account. */
export const balanceOf = (username: string, spent: number): number | undefined =>
  Object.hasOwn(ACCOUNTS, username) ? (ACCOUNTS[username]!.balance ?? 25) - spent : undefined

export function signIn(username: string, password: string, spent = 0) {
  if (password !== 'demo' || !Object.hasOwn(ACCOUNTS, username)) return undefined
  const account = ACCOUNTS[username]!
  const { status = 'active', expire = FAR_AWAY, deleted = false, disabled = false } = account
  const { product = 'p1' } = account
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
    extra_products: username === 'demo' ? [{ product: SPORTS }] : [],
    wallet: { balance: balanceOf(username, spent), enabled: true },
    tokens: [],
    country: 'Netherlands',
    city: 'Amsterdam',
    latitude: '52.3740',
    longitude: '4.8897',
  }
}
