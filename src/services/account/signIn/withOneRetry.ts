import { SIGNIN_RETRY_PAUSE_MS } from './accountRequests'

/** Retries a failed request once: a single lost response must not prevent a sign-in. */
export const withOneRetry = <Answer>(request: () => Promise<Answer>): Promise<Answer> =>
  request().catch(async () => {
    await new Promise(resolve => setTimeout(resolve, SIGNIN_RETRY_PAUSE_MS))
    return request()
  })
