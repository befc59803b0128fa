/*
 * Answers sign-ins and requests for product files, and joins the routes of the other account
 * modules into one list. A sign-in decodes the sent fields, checks the service and then the
 * password, and returns the user's data together with a signed address. The profiles aren't in
 * that answer: the application reads and writes them at the address. Spent credits are read anew
 * for each sign-in.
 */
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountOf, isRightPassword } from './accounts'
import { documentRoutes, signedDocumentAddress } from './documents'
import { identityProviderRoutes } from './identityProvider'
import { orderRoutes } from './orders'
import { productFile } from './products'
import { readJsonBody } from './readJsonBody'
import { registrationRoutes } from './registration'
import { creditsSpent } from './wallet'

/**
 * `signIn` takes the decoded values by position, so this order has to match its destructuring.
 */
const FIELDS = ['clientName', 'deploymentName', 'serviceName', 'username', 'password'] as const

// Each value is sent as Base64 of its UTF-8 text.
async function signIn(request: DemoRequest): Promise<DemoResponse> {
  const body = await readJsonBody(request)
  const values = FIELDS.map(name =>
    typeof body[name] === 'string' ? Buffer.from(body[name], 'base64').toString() : '',
  )
  const [client, deployment, service, username = '', password = ''] = values
  // The service only needs a name that isn't empty, while client and deployment must match
  // exactly.
  if (client !== 'Demo' || deployment !== 'Main' || !service) return json({ error: 'Unknown service' }, 400)
  // Without an error text, the application shows its own in the viewer's language.
  if (!isRightPassword(request.dataFolder, username, password)) return json({ error: '' }, 401)
  const user = accountOf(username, creditsSpent(request.dataFolder, username))
  // One address serves for both reading and writing.
  const address = signedDocumentAddress(request.origin, username, 'profiles_v2.json')
  return json({ success: true, user, profiles: { get: address, put: address } })
}

export const accountRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/auth\/login$/, respond: signIn },
  {
    method: 'POST',
    path: /^\/api\/v1\/(?:auth\/announce|register\/devicetoken)$/,
    // Confirms the request without storing anything.
    respond: () => json({ success: true }),
  },
  {
    path: /^\/storage\/eu\/demo-main-[^/]+\/products\/(\w+)_product\.json$/,
    // `id` is the captured part of the file name: p3_product.json gives p3.
    respond: ({ origin }, id = '') => {
      const product = productFile(id, origin)
      // For an unknown product this returns undefined instead of a response. With `no-cache`, a
      // browser may keep the file but has to ask again before it uses it.
      return product && { ...json(product), headers: { 'Cache-Control': 'no-cache' } }
    },
  },
  ...registrationRoutes,
  ...identityProviderRoutes,
  ...documentRoutes,
  ...orderRoutes,
]
