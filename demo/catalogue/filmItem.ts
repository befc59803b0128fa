import type { FilmRecord } from './records'
import { castOf, type Occasion, streamsOf, titleParts, trailerOf } from './titleParts'

const LICENSED = {
  akamai_token: false,
  flussonic_token: false,
  legacy_token: false,
  drm: { drm_enabled: true, drm_type: 'buydrm' },
}

export function filmItem(record: FilmRecord, { origin, now }: Occasion) {
  const { year, minutes, score, studio, provider = studio, number, advert, opens } = record
  const seconds = minutes * 60
  const item = {
    ...titleParts(record, now),
    released: String(year),
    runtime: String(minutes),
    duration: String(seconds),
    language: 'English',
    rating: score,
    studio,
    provider: { name: provider },
    actors: castOf(record),
    streams: {
      ...streamsOf(record, seconds, origin),
      trailer: trailerOf(record, origin),
      ...(opens && { deeplink: opens }),
    },
    ...(number && { number }),
    ...(advert && { ads: { vast_url: `${origin}/ads/demo/vast.xml` } }),
    ...(record.protected && { security: LICENSED }),
  }
  if (!record.oldForm) return item
  return {
    ...item,
    translations: item.translations.map(({ l, t }) => ({ name: l, description: t })),
    provider,
    streams: { movies: item.streams },
  }
}
