import type { DemoRequest } from '../http'

/** The JSON record that was sent; an empty one for anything else. */
export async function readJsonBody(call: DemoRequest): Promise<Record<string, unknown>> {
  try {
    return Object(JSON.parse(await call.body()))
  } catch {
    return {}
  }
}
