import { SIGNIN_RETRY_PAUSE_MS } from './accountRequests'

/** Asks once more when a request fails: one lost answer mustn't keep a viewer out. */
export const withSecondTry = <Answer>(ask: () => Promise<Answer>): Promise<Answer> =>
  ask().catch(async () => {
    await new Promise(resolve => setTimeout(resolve, SIGNIN_RETRY_PAUSE_MS))
    return ask()
  })
