// What an entry of the home screen carries, and gives back when it is opened. It comes from outside: anything else than
// texts under these names is nothing.
import { asText, isPlainObject } from '../../schemas/values'
import type { LaunchParameters } from '../service/launchIntent'

export function parseLaunchParameters(text: string | null): LaunchParameters {
  try {
    const parsed = JSON.parse(text ?? '')
    if (!isPlainObject(parsed)) return {}
    const { channelId, movieId, serieId, program } = parsed
    return {
      channelId: asText(channelId),
      movieId: asText(movieId),
      serieId: asText(serieId),
      program: isPlainObject(program) ? { i: asText(program.i) } : undefined,
    }
  } catch {
    return {}
  }
}

/** The channel, film or series that an entry stands for. */
export const launchIdOf = ({ channelId, movieId, serieId }: LaunchParameters) => channelId ?? movieId ?? serieId

/** The text that an intent carries under the name "extra". */
export function parseIntentExtra(intentUri: string): string | null {
  const parts = intentUri
    .replace(/^intent:#Intent;/, '')
    .replace(/;end$/, '')
    .split(';')
  const extra = parts.find(part => part.startsWith('S.extra='))
  return extra ? decodeURIComponent(extra.slice('S.extra='.length)) : null
}
