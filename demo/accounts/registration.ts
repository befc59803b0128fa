// New accounts, lost passwords, and televisions that get their account from another device.
import { randomInt } from 'node:crypto'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountExists, isBuiltIn, isRightPassword, isUsernameTaken } from './accounts'
import { addAccount, removeAccount, savePassword } from './newAccounts'
import { readJsonBody } from './readJsonBody'

/** What the message to a viewer who has lost the password would say. */
const RESET_CODE = '123456'
/** What a viewer would take to open the link in the message. */
const LINK_OPENED_MS = 2500
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
const REMEMBERED_CODES = 1000

type Paired = { userid: string; pass: string; appid: string; serviceid: string }

/** By the code that a television shows; nothing until somebody has confirmed it. */
const pairings = new Map<string, Paired | undefined>()

const text = (value: unknown) => (typeof value === 'string' ? value : '')

function newCode(): DemoResponse {
  const code = Array.from({ length: 6 }, () => LETTERS[randomInt(LETTERS.length)]).join('')
  pairings.set(code, undefined)
  if (pairings.size > REMEMBERED_CODES) pairings.delete(pairings.keys().next().value!)
  return json({ code })
}

function confirm({ query, dataFolder }: DemoRequest): DemoResponse {
  const [code = '', userid = '', pass = '', appid = ''] = ['code', 'userid', 'pass', 'serviceid'].map(
    name => query.get(name) ?? '',
  )
  if (!pairings.has(code) || !isRightPassword(dataFolder, userid, pass)) return json({ code: 400 })
  pairings.set(code, { userid, pass, appid, serviceid: appid })
  return json({ code: 200 })
}

async function register(call: DemoRequest): Promise<DemoResponse> {
  const sent = await readJsonBody(call)
  const [guest, email, mobile, password] = [sent.userid, sent.email, sent.mobile, sent.password].map(text)
  const username = guest || email || mobile
  if (!sent.cart_id || !username || !password) return json({ success: false, error: 'Something is missing.' })
  if (isUsernameTaken(call.dataFolder, username)) {
    // A device that was set up anew asks for its guest's account again.
    if (guest && isRightPassword(call.dataFolder, guest, password)) return json({ success: true })
    return json({ success: false, error: { errors: { email: { message: 'There is an account with this name.' } } } })
  }
  addAccount(call.dataFolder, username, password)
  return json({ success: true })
}

/** The accounts that the demo comes with stay. */
async function deleteAccount(call: DemoRequest): Promise<DemoResponse> {
  const sent = await readJsonBody(call)
  const [user, password] = [sent.user, sent.password].map(text) as [string, string]
  if (isBuiltIn(user) || !isRightPassword(call.dataFolder, user, password)) return json({ success: false })
  removeAccount(call.dataFolder, user)
  return json({ success: true })
}

async function signUp(call: DemoRequest): Promise<DemoResponse> {
  const { email, mobile, code } = await readJsonBody(call)
  const username = text(email) || text(mobile)
  setTimeout(() => {
    if (!isUsernameTaken(call.dataFolder, username)) addAccount(call.dataFolder, username, 'demo')
    pairings.set(text(code), { userid: username, pass: 'demo', appid: '', serviceid: '' })
  }, LINK_OPENED_MS).unref()
  return json({ success: true })
}

async function resetPassword(call: DemoRequest, step: string): Promise<DemoResponse> {
  const { username, code, password } = await readJsonBody(call)
  if (!accountExists(call.dataFolder, text(username))) return json({ success: false, error: 'customer_not_found' })
  if (step === 'request') return json({ success: true })
  if (code !== RESET_CODE) return json({ success: false })
  if (step === 'reset') savePassword(call.dataFolder, text(username), text(password))
  return json({ success: true })
}

async function mailLink(call: DemoRequest): Promise<DemoResponse> {
  const { username } = await readJsonBody(call)
  return json({ error: accountExists(call.dataFolder, text(username)) ? '' : 'forgot_vanity_error_customer_not_found' })
}

const api = (path: string) => new RegExp(`^/api/v1/${path}$`)

export const registrationRoutes: DemoRoute[] = [
  { path: api('auth/code'), answer: newCode },
  { path: api('auth/ping'), answer: ({ query }) => json(pairings.get(query.get('code') ?? '') ?? {}) },
  { path: api('auth/check'), answer: confirm },
  { method: 'POST', path: api('register/register'), answer: register },
  { method: 'POST', path: api('register/delete'), answer: deleteAccount },
  { method: 'POST', path: api('getstarted'), answer: signUp },
  { method: 'POST', path: api('forgot/vanity/(request|verify|reset)'), answer: resetPassword },
  { method: 'POST', path: api('forgot'), answer: mailLink },
]
