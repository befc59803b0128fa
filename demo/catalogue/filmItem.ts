/*
 * Builds a film's item from its record, including cast, trailer and streams. Optional fields are
 * spread in only when the record has them, and records marked `oldForm` are finally reshaped.
 */
import { protectedFilmAddress } from '../media/protectedFilm'
import { securityFields, signedStreamAddress } from '../media/signedStreams'
import { castOf, type RequestContext, streamsOf, titleFields, trailerAddress } from './itemFields'
import type { FilmRecord } from './records'

export function filmItem(record: FilmRecord, { origin, now }: RequestContext) {
  const { year, minutes, score, studio, provider = studio, number, advert, opens, token } = record
  const seconds = minutes * 60
  const streams = streamsOf(record, seconds, origin)
  // A protected film uses its own address, even if the record also has a token; the signed address
  // is only for the others.
  const item = {
    ...titleFields(record, now),
    released: String(year),
    runtime: String(minutes),
    duration: String(seconds),
    language: 'English',
    rating: score,
    studio,
    provider: { name: provider },
    actors: castOf(record),
    streams: {
      ...streams,
      url: record.protected ? protectedFilmAddress(origin) : signedStreamAddress(streams.url, token),
      trailer: trailerAddress(record, origin),
      ...(opens && { deeplink: opens }),
    },
    ...(number && { number }),
    ...(advert && { ads: { vast_url: `${origin}/ads/demo/vast.xml` } }),
    ...((record.protected || token) && { security: securityFields(token, record.protected) }),
  }
  // The older shape has other names for the translation fields, the provider as plain text and the
  // streams one level deeper, under `movies`.
  if (!record.oldForm) return item
  return {
    ...item,
    translations: item.translations.map(({ l, t }) => ({ name: l, description: t })),
    provider,
    streams: { movies: item.streams },
  }
}
