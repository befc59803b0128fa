// Parses the parameters that an entry of the home screen returns when it is opened.
import { asText, isPlainObject } from '../../../base/schemas/values'
import type { LaunchParameters } from '../launchIntent'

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

/** The id of the channel, film or series that an entry opens. */
export const launchIdOf = ({ channelId, movieId, serieId }: LaunchParameters) => channelId ?? movieId ?? serieId

/** The parameter "extra" of an Android intent. */
export function parseIntentExtra(intentUri: string): string | null {
  const parts = intentUri
    .replace(/^intent:#Intent;/, '')
    .replace(/;end$/, '')
    .split(';')
  const extra = parts.find(part => part.startsWith('S.extra='))
  return extra ? decodeURIComponent(extra.slice('S.extra='.length)) : null
}
