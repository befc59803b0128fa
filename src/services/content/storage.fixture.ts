// For tests: a stub of the operator's storage, with the files that a test adds.
import { vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { deviceStore } from '../../base/app/stores/deviceStore'

/**
 * The responses, by path below the deployment's folder. A number is the status of an error response, and "no response"
 * makes the request fail.
 */
export const files = new Map<string, unknown>()
export const requests: string[] = []

const FOLDER = '/demo-main/'
let stubs = 0

export function stubStorage(menus: string[] = []): void {
  files.clear()
  requests.length = 0
  stubs += 1
  deviceStore.setState({ isConnectedToNetwork: true })
  appStore.getState().setApplication({
    client: 'Demo',
    deployment: 'Main',
    branding: { service: 'One' },
    // Lists stay cached by their URL, so each test gets URLs of its own.
    storage: { deployment: { region: `eu${stubs}` } },
    menus: menus.map(name => ({ name })),
  })
  vi.stubGlobal('fetch', respond)
}

async function respond(address: string): Promise<Response> {
  const path = address.slice(address.indexOf(FOLDER) + FOLDER.length).replace(/\?.*/, '')
  requests.push(path)
  const file = files.get(path) ?? 404
  if (file === 'no response') throw new TypeError('Failed to fetch')
  if (typeof file === 'number') return Response.json({ error: 'an error page may be JSON' }, { status: file })
  return typeof file === 'string' ? new Response(file) : Response.json(file)
}
