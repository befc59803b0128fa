// What the service does for a viewer who has lost the password, or wants another one. Requests without an answer reject.
import { instanceQuery, postToApp } from '../signIn/accountRequests'
import { readRecord } from './serviceRecords'

const postReset = async (step: string, body: object) =>
  readRecord(await postToApp(`/forgot/vanity/${step}?${instanceQuery()}`, body), 'success', 'error')

export async function requestVanityCode(username: string): Promise<{ success: boolean; error: string }> {
  const { success, error } = await postReset('request', { username })
  return { success: Boolean(success), error: typeof error === 'string' ? error : '' }
}

export async function verifyVanityCode(username: string, code: string): Promise<{ success: boolean }> {
  return { success: Boolean((await postReset('verify', { username, code })).success) }
}

export async function resetVanityPassword(
  username: string,
  code: string,
  password: string,
): Promise<{ success: boolean }> {
  return { success: Boolean((await postReset('reset', { username, code, password })).success) }
}

/** The service sends a link. Gives the key of the text for a refusal, else the empty text, or nothing if it says neither. */
export async function requestPasswordChange(username: string): Promise<string | undefined> {
  const { error } = await readRecord(await postToApp(`/forgot?${instanceQuery()}`, { username }), 'error')
  return error === undefined || typeof error === 'string' ? error : 'error_network'
}
