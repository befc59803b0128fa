// Who is signed in, and with what.
import type { AccountUser } from '../../schemas/account'
import type { UserDevice } from '../../schemas/profiles'
import { createStore } from './createStore'

// CDN token settings, taken from the product when it loads.
type StreamTokenKeys = { ak?: string; fl?: string; akl?: string; ua?: string }

type AuthFields = {
  autoLogin: boolean
  userId: string
  pass: string
  appId: string
  // While another service's descriptor is loaded: the package of the deployment's own one.
  orginalPackageId: string
  user: AccountUser | null
  // As it was at the last sign-in, for a start without a connection.
  billingCountry: string | undefined
  devices: UserDevice[]
  // Unix seconds.
  accountLoadedTimestamp: number
  walletBalance: number
  evergentAuthCode: string | null
  // What a link would sign in with, where another account is remembered: the viewer is asked first.
  offeredSignIn: Partial<Pick<AuthFields, 'userId' | 'pass' | 'autoLogin' | 'appId'>> | null
  tk: StreamTokenKeys | null
  sessionJwt: string | null
  // Taken once by the sign-in form.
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
