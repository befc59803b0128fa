// A simulated identity provider for the package com.velqora.provider.
import { createHmac, randomUUID } from 'node:crypto'
import { descriptorOf } from '../descriptor'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json, mimeTypeOf, textResponse } from '../http'
import { readJsonBody } from './readJsonBody'

const CUSTOMER = { cpCustomerID: 'demo', contact: { externalId: 'demo' } }

/**
 * Tokens and codes live only in memory, so a restart of the server forgets them. Each is removed
 * when it is used, so it works once.
 */
const tokens = new Set<string>()
const authCodes = new Set<string>()
/** Televisions that show a code, by serial number. */
const televisions = new Map<string, { code: string; isVerified: boolean }>()

/**
 * Both arguments are put into the HTML as they are, so `content` has to be finished markup.
 * `no-store` keeps the browser from showing an old page whose code has already been used.
 */
const page = (title: string, content: string): DemoResponse => ({
  type: mimeTypeOf('.html'),
  headers: { 'Cache-Control': 'no-store' },
  body: `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title><link rel="icon" href="data:,">
<style>
body { margin: 0; min-height: 100vh; display: flex; flex-direction: column; align-items: center; justify-content: center;
  gap: 1.2rem; background: #f4f1ea; color: #20242e; font: 1.1rem sans-serif; text-align: center; }
a, button { padding: .8rem 1.6rem; border: 0; border-radius: .4rem; background: #2f6580; color: #fff; font: inherit; text-decoration: none; }
a.quiet { background: none; color: #2f6580; }
input { padding: .7rem; font: inherit; text-transform: uppercase; }
</style>
${content}</html>`,
})

/**
 * Registers the token before handing it out, since `getCustomer` accepts only tokens that are in
 * the set.
 */
function newToken(): string {
  const token = randomUUID()
  tokens.add(token)
  return token
}

/**
 * The salt comes from the descriptor rather than from a constant here, so that a change there also
 * reaches the check of signatures.
 */
async function saltOf({ origin }: DemoRequest): Promise<string> {
  const descriptor = await descriptorOf('com.velqora.provider', origin)
  return (descriptor as { authentication: { idp: { evergent: { salt: string } } } }).authentication.idp.evergent.salt
}

async function openSignIn(request: DemoRequest): Promise<DemoResponse> {
  const form = new URLSearchParams(await request.body())
  const field = (name: string) => form.get(name) ?? ''
  // Must match the text that the sender signed, character by character: the same order, and only
  // `returnUrl`, `deviceId` and `deviceName` encoded. A device named `Living room` counts as
  // `Living%20room`. A missing field counts as empty.
  const signed = [
    `responseType=${field('responseType')}`,
    `returnUrl=${encodeURIComponent(field('returnUrl'))}`,
    `deviceType=${field('deviceType')}`,
    `deviceId=${encodeURIComponent(field('deviceId'))}`,
    `deviceName=${encodeURIComponent(field('deviceName'))}`,
    `deviceNo=${field('deviceNo')}`,
  ].join('&')
  const signature = createHmac('sha512', await saltOf(request))
    .update(signed)
    .digest('hex')
  if (signature !== field('signature')) return textResponse(403, 'The signature is not valid')
  const returnUrl = `${request.origin}/evergent`
  // A valid signature isn't enough: the address must also be this server's own, and the links
  // below use that one.
  if (field('returnUrl') !== returnUrl) return textResponse(403, 'The return URL is not allowed')
  const authCode = randomUUID()
  // Remembered before the page is sent, because following the link leads to an exchange that looks
  // the code up. The link for cancelling carries no code.
  authCodes.add(authCode)
  return page(
    'Demo ID',
    `<h1>Demo ID</h1><p>Sign in to continue to Velqora.</p>
<a href="${returnUrl}?authCode=${authCode}">Continue as Anna</a><a class="quiet" href="${returnUrl}">Cancel</a>`,
  )
}

// Returns to the build that has started the sign-in (see `STORE_BUILD_PATH` in application.ts).
const redirectToBuild = () =>
  page(
    'Velqora',
    `<script>
const opened = new URL(sessionStorage.getItem('demo-build') || '/web/', location.href)
opened.searchParams.set('authCode', new URLSearchParams(location.search).get('authCode') || '')
location.replace(opened)
</script>`,
  )

/**
 * A television calls this repeatedly. The first call creates a code, later ones return the same
 * code, and once `verify` has marked the television, the answer is a token instead.
 */
async function activate(request: DemoRequest): Promise<DemoResponse> {
  const { deviceDetails } = await readJsonBody(request)
  // `Object()` turns undefined or null into an empty object, so a request without device details
  // doesn't throw here.
  const serialNumber = String(Object(deviceDetails).serialNo)
  const television = televisions.get(serialNumber) ?? {
    code: randomUUID().slice(0, 6).toUpperCase(),
    isVerified: false,
  }
  // Stores a new entry and leaves a known one unchanged. `verify` later changes this same object,
  // which is how the confirmation reaches the next call.
  televisions.set(serialNumber, television)
  if (television.isVerified) return json({ verified: true, accessToken: newToken() })
  return json({ activationCode: television.code })
}

function verify({ query }: DemoRequest): DemoResponse {
  // Codes are stored in upper case, so the input is trimmed and converted: ` 3f9a1c ` finds
  // `3F9A1C`. On the first visit there is no code, and the page asks for one without showing an
  // error.
  const code = query.get('code')?.trim().toUpperCase()
  const television = code && [...televisions.values()].find(candidate => candidate.code === code)
  if (television) {
    television.isVerified = true
    return page('Demo ID', '<h1>Done</h1><p>Your TV is signing in as Anna.</p>')
  }
  // The form has neither action nor method, so it sends the code as a query to this same page, and
  // `verify` runs again.
  return page(
    'Demo ID',
    `<h1>Demo ID</h1><p>${code ? 'This code isn’t valid. Check the code on your TV, then try again.' : 'Enter the code from your TV.'}</p>
<form><input name="code" maxlength="6" aria-label="Code" autofocus> <button>Confirm</button></form>`,
  )
}

async function exchangeAuthCode(request: DemoRequest): Promise<DemoResponse> {
  const { authCode } = await readJsonBody(request)
  // `delete` returns true only if the code was in the set, so it checks and uses up the code in
  // one step. A second exchange of the same code gets 400.
  return authCodes.delete(String(authCode)) ? json({ accessToken: newToken() }) : json({ error: 'Unknown code' }, 400)
}

async function getCustomer(request: DemoRequest): Promise<DemoResponse> {
  const { accessToken } = await readJsonBody(request)
  // The token is used up in the same way, so reading the customer again takes a new one.
  return tokens.delete(String(accessToken)) ? json(CUSTOMER) : json({ error: 'Unknown token' }, 400)
}

/**
 * On the web the path leads from login through `/evergent` to the token and the contact. A
 * television gets its token from `activate` after `verify`, and then also asks for the contact.
 */
export const identityProviderRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/idp\/login$/, respond: openSignIn },
  { path: /^\/evergent$/, respond: redirectToBuild },
  { path: /^\/idp\/verify$/, respond: verify },
  { method: 'POST', path: /^\/idp\/device\/activate$/, respond: activate },
  { method: 'POST', path: /^\/idp\/auth\/token$/, respond: exchangeAuthCode },
  { method: 'POST', path: /^\/idp\/contact$/, respond: getCustomer },
]
