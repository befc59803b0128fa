// The state of a password reset, which spans several pages.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { createStore } from '../../../base/app/stores/createStore'

type ForgotFlowFields = {
  username: string
  code: string
  attempts: number
  // When the service confirmed the request for the code, by `elapsedTimeMs`.
  requestedAt: number | null
}

type ForgotFlowState = ForgotFlowFields & {
  setUsername(username: string): void
  setCode(code: string): void
  resetAttempts(): void
  markRequested(): void
  incrementAttempts(): void
  reset(): void
}

const initial: ForgotFlowFields = { username: '', code: '', attempts: 0, requestedAt: null }

export const forgotFlowStore = createStore<ForgotFlowState>(set => ({
  ...initial,
  setUsername: username => set({ username }),
  setCode: code => set({ code }),
  resetAttempts: () => set({ attempts: 0 }),
  markRequested: () => set({ requestedAt: elapsedTimeMs() }),
  incrementAttempts: () => set(state => ({ attempts: state.attempts + 1 })),
  reset: () => set(initial),
}))

export const useForgotFlowStore = forgotFlowStore
