// Registration, forgotten passwords, and the pairing codes with which televisions sign in.
import { randomInt } from 'node:crypto'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountExists, isBuiltInAccount, isRightPassword, isUsernameTaken } from './accounts'
import { readJsonBody } from './readJsonBody'
import { addAccount, removeAccount, savePassword } from './registeredAccounts'

/** The code that a viewer with a forgotten password would get in a message. */
const RESET_CODE = '123456'
/** After this time, the link in the message counts as opened. */
const OPEN_LINK_DELAY_MS = 2500
/**
 * Leaves out I, O, 0 and 1, which are easy to confuse when a viewer copies a code from a screen.
 * The remaining 32 characters give about a billion codes of six.
 */
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
/**
 * Keeps the map from growing without end, as codes don't expire by time.
 */
const MAX_PAIRING_CODES = 1000

/**
 * What a waiting television receives from `auth/ping` to sign in with.
 */
type PairedAccount = { userid: string; pass: string; appid: string; serviceid: string }

/**
 * The accounts for televisions that wait for a sign-in, by the code that each television shows. An account is undefined
 * until the viewer has confirmed the code or has signed up.
 */
const pairings = new Map<string, PairedAccount | undefined>()

/**
 * Turns missing values and values of another type into an empty string, so that one check for
 * emptiness covers them all.
 */
const text = (value: unknown) => (typeof value === 'string' ? value : '')

/**
 * Storing undefined makes the code known before it has an account: `confirmCode` accepts only
 * codes for which the map has a key.
 */
function newCode(): DemoResponse {
  const code = Array.from({ length: 6 }, () => LETTERS[randomInt(LETTERS.length)]).join('')
  pairings.set(code, undefined)
  // A map iterates in the order of insertion, so the first key is the oldest code. The 1001st code
  // pushes it out, and a television that still shows it can no longer be confirmed.
  if (pairings.size > MAX_PAIRING_CODES) pairings.delete(pairings.keys().next().value!)
  return json({ code })
}

function confirmCode({ query, dataFolder }: DemoRequest): DemoResponse {
  // The names are matched by position, and `appid` is filled from the `serviceid` parameter. The
  // pairing then carries that value under both names.
  const [code = '', userid = '', pass = '', appid = ''] = ['code', 'userid', 'pass', 'serviceid'].map(
    name => query.get(name) ?? '',
  )
  // The result is in the `code` field of the answer's body. An unknown code and a wrong password
  // give the same answer.
  if (!pairings.has(code) || !isRightPassword(dataFolder, userid, pass)) return json({ code: 400 })
  pairings.set(code, { userid, pass, appid, serviceid: appid })
  return json({ code: 200 })
}

async function register(request: DemoRequest): Promise<DemoResponse> {
  const body = await readJsonBody(request)
  const [guest, email, mobile, password] = [body.userid, body.email, body.mobile, body.password].map(text)
  // A guest id takes precedence over an email address, and that over a mobile number.
  const username = guest || email || mobile
  if (!body.cart_id || !username || !password)
    return json({ success: false, error: 'Some fields are still empty. Fill them in and try again.' })
  if (isUsernameTaken(request.dataFolder, username)) {
    // A device that was reset registers its guest account again.
    if (guest && isRightPassword(request.dataFolder, guest, password)) return json({ success: true })
    // Here `error` is an object with the message nested under `email`, also if the name was a
    // mobile number. For empty fields it is a plain string.
    return json({
      success: false,
      error: { errors: { email: { message: 'You already have an account. Sign in instead.' } } },
    })
  }
  // Must come after the check above, because `addAccount` deletes the documents in the name's
  // folder. Nothing is awaited in between, so two simultaneous requests can't both register the
  // name.
  addAccount(request.dataFolder, username, password)
  return json({ success: true })
}

/** Built-in accounts can't be deleted. */
async function deleteAccount(request: DemoRequest): Promise<DemoResponse> {
  const body = await readJsonBody(request)
  const [user, password] = [body.user, body.password].map(text) as [string, string]
  if (isBuiltInAccount(user) || !isRightPassword(request.dataFolder, user, password)) return json({ success: false })
  // Writes undefined for the name, which `JSON.stringify` leaves out, so the entry disappears from
  // the password file.
  removeAccount(request.dataFolder, user)
  return json({ success: true })
}

async function signUp(request: DemoRequest): Promise<DemoResponse> {
  const { email, mobile, code } = await readJsonBody(request)
  const username = text(email) || text(mobile)
  // The answer goes out at once, and the account and the pairing follow 2.5 seconds later. Until
  // then, the television that polls with this code gets an empty object. `unref` lets the process
  // exit while a timer is still waiting.
  setTimeout(() => {
    if (!isUsernameTaken(request.dataFolder, username)) addAccount(request.dataFolder, username, 'demo')
    pairings.set(text(code), { userid: username, pass: 'demo', appid: '', serviceid: '' })
  }, OPEN_LINK_DELAY_MS).unref()
  return json({ success: true })
}

/**
 * `step` comes from the path. The first step only checks that the account exists, `verify` also
 * checks the code, and `reset` checks both again before it saves the password, so no state is kept
 * between the steps.
 */
async function resetPassword(request: DemoRequest, step: string): Promise<DemoResponse> {
  const { username, code, password } = await readJsonBody(request)
  if (!accountExists(request.dataFolder, text(username))) return json({ success: false, error: 'customer_not_found' })
  if (step === 'request') return json({ success: true })
  if (code !== RESET_CODE) return json({ success: false })
  if (step === 'reset') savePassword(request.dataFolder, text(username), text(password))
  return json({ success: true })
}

/**
 * An empty `error` means success.
 */
async function sendResetLink(request: DemoRequest): Promise<DemoResponse> {
  const { username } = await readJsonBody(request)
  return json({
    error: accountExists(request.dataFolder, text(username)) ? '' : 'forgot_vanity_error_customer_not_found',
  })
}

/**
 * The path is used as part of a regular expression, so a group in it is captured and reaches the
 * handler as an argument, as with `step` in `resetPassword`.
 */
const api = (path: string) => new RegExp(`^/api/v1/${path}$`)

/**
 * `auth/ping` answers with an empty object both for an unknown code and for one that isn't
 * confirmed yet. Reading a pairing doesn't remove it, so a television can ask again.
 */
export const registrationRoutes: DemoRoute[] = [
  { path: api('auth/code'), respond: newCode },
  { path: api('auth/ping'), respond: ({ query }) => json(pairings.get(query.get('code') ?? '') ?? {}) },
  { path: api('auth/check'), respond: confirmCode },
  { method: 'POST', path: api('register/register'), respond: register },
  { method: 'POST', path: api('register/delete'), respond: deleteAccount },
  { method: 'POST', path: api('getstarted'), respond: signUp },
  { method: 'POST', path: api('forgot/vanity/(request|verify|reset)'), respond: resetPassword },
  { method: 'POST', path: api('forgot'), respond: sendResetLink },
]
