import type { DemoRequest } from '../http'

/** Parses a request's body as a JSON object. Returns an empty object if it isn't valid JSON. */
export async function readJsonBody(request: DemoRequest): Promise<Record<string, unknown>> {
  try {
    return Object(JSON.parse(await request.body()))
  } catch {
    return {}
  }
}
