// Signing in, and what an account needs for it: its product and its documents.
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountOf, isRightPassword } from './accounts'
import { documentRoutes, signedDocumentAddress } from './documents'
import { orderRoutes } from './orders'
import { productFile } from './products'
import { providerRoutes } from './provider'
import { readJsonBody } from './readJsonBody'
import { registrationRoutes } from './registration'
import { creditsSpent } from './wallet'

const FIELDS = ['clientName', 'deploymentName', 'serviceName', 'username', 'password'] as const

// Each value travels as Base64 of its UTF-8 text.
async function answerSignIn(call: DemoRequest): Promise<DemoResponse> {
  const sent = await readJsonBody(call)
  const values = FIELDS.map(name =>
    typeof sent[name] === 'string' ? Buffer.from(sent[name], 'base64').toString() : '',
  )
  const [client, deployment, service, username = '', password = ''] = values
  if (client !== 'Demo' || deployment !== 'Main' || !service) return json({ error: 'Unknown service' }, 400)
  // Without a text, the application says it in the viewer's language.
  if (!isRightPassword(call.dataFolder, username, password)) return json({ error: '' }, 401)
  const user = accountOf(username, creditsSpent(call.dataFolder, username))
  const address = signedDocumentAddress(call.origin, username, 'profiles_v2.json')
  return json({ success: true, user, profiles: { get: address, put: address } })
}

export const accountRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/auth\/login$/, answer: answerSignIn },
  {
    method: 'POST',
    path: /^\/api\/v1\/(?:auth\/announce|register\/devicetoken)$/,
    answer: () => json({ success: true }),
  },
  {
    path: /^\/storage\/eu\/demo-main-[^/]+\/products\/(\w+)_product\.json$/,
    answer: ({ origin }, id = '') => {
      const product = productFile(id, origin)
      return product && { ...json(product), headers: { 'Cache-Control': 'no-cache' } }
    },
  },
  ...registrationRoutes,
  ...providerRoutes,
  ...documentRoutes,
  ...orderRoutes,
]
