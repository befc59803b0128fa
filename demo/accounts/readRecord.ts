import type { Call } from '../answers'

/** The JSON record that was sent; an empty one for anything else. */
export async function readRecord(call: Call): Promise<Record<string, unknown>> {
  try {
    return Object(JSON.parse(await call.body()))
  } catch {
    return {}
  }
}
