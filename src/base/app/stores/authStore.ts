// State of the account, such as its credentials and tokens.
import type { AccountUser } from '../../schemas/account'
import type { UserDevice } from '../../schemas/profiles'
import { createStore } from './createStore'

// Keys for the tokens that a CDN requires in stream addresses, from the product file.
type StreamTokenKeys = { ak?: string; fl?: string; akl?: string; ua?: string }

type AuthFields = {
  autoLogin: boolean
  userId: string
  pass: string
  appId: string
  // The deployment's own package id while the descriptor of another service is in use, otherwise empty.
  orginalPackageId: string
  user: AccountUser | null
  // The stored country of the customer, for the time while `user` is null.
  billingCountry: string | undefined
  devices: UserDevice[]
  // In unix seconds.
  accountLoadedTimestamp: number
  walletBalance: number
  evergentAuthCode: string | null
  // The credentials of a sign-in link that would replace the remembered account.
  offeredSignIn: Partial<Pick<AuthFields, 'userId' | 'pass' | 'autoLogin' | 'appId'>> | null
  tk: StreamTokenKeys | null
  sessionJwt: string | null
  // The sign-in page reads this once and then clears it.
  prefillUsername: string | null
  profiled: boolean
}

type AuthState = AuthFields & { reset(): void }

const initial: AuthFields = {
  autoLogin: false,
  userId: 'customer',
  pass: '',
  appId: '',
  orginalPackageId: '',
  user: null,
  billingCountry: undefined,
  devices: [],
  accountLoadedTimestamp: 0,
  walletBalance: 0,
  evergentAuthCode: null,
  offeredSignIn: null,
  tk: null,
  sessionJwt: null,
  prefillUsername: null,
  profiled: false,
}

export const authStore = createStore<AuthState>(set => ({ ...initial, reset: () => set(initial) }))

export const useAuthStore = authStore
