/*
 * Turns a series record into an item with nested seasons and episodes. Ids are built from
 * positions counted from 1, so episode 3 of season 2 of "dunes" is "dunes-2-3", and `episodeEntry`
 * in lists.ts relies on that form. The latest episode is read from the finished item, not from the
 * record, so both show the same data. The count of released seasons is shared: it is the item's
 * total and also limits where the latest episode is looked for.
 */
import { imagesOf } from './images'
import { castOf, type RequestContext, releaseScheduleOf, streamsOf, titleFields, trailerAddress } from './itemFields'
import type { SeriesRecord } from './records'

export function seriesItem(record: SeriesRecord, { origin, now }: RequestContext) {
  const { id, seconds, score, studio } = record
  const fields = titleFields(record, now)
  // Reordering seasons or episodes changes their ids. Episodes are keys of an object, so one named
  // with a plain integer such as "12" would move ahead of the others.
  const seasons = record.seasons.map(({ year, days, episodes }, index) => {
    const season = `${id}-${index + 1}`
    return {
      _id: season,
      series: id,
      name: `Season ${index + 1}`,
      number: index + 1,
      rating: String(score),
      released: String(year),
      language: 'English',
      studio,
      translations: fields.translations,
      actors: castOf(record),
      images: imagesOf(id),
      ...(days && { releaseschedule: releaseScheduleOf(days, now) }),
      episodes: Object.entries(episodes).map(([name, text], episodeIndex) => ({
        _id: `${season}-${episodeIndex + 1}`,
        name,
        number: episodeIndex + 1,
        duration: String(seconds),
        images: { widescreen: `${season}-${episodeIndex + 1}-still.jpg` },
        translations: [{ l: 'English', t: text }],
        streams: streamsOf(record, seconds, origin),
      })),
    }
  })
  return {
    ...fields,
    // For items without seasons, a hero shows this tagline.
    taglines: fields.translations,
    provider: { name: studio },
    total_seasons: releasedSeasons(record),
    streams: { trailer: trailerAddress(record, origin) },
    seasons,
  }
}

/**
 * Offsets count from today: a season with the days [0, 30] is out, one with [7, 30] isn't.
 * `latestEpisode` takes this many seasons from the front, so released ones must precede the rest.
 */
const releasedSeasons = ({ seasons }: SeriesRecord) => seasons.filter(({ days }) => !days || days[0] <= 0).length

/** The newest episode that can be watched. */
export function latestEpisode(record: SeriesRecord, context: RequestContext) {
  const { seasons, streams } = seriesItem(record, context)
  const episode = seasons
    .slice(0, releasedSeasons(record))
    .flatMap(({ episodes }) => episodes)
    .at(-1)
  // Happens if no season is released, or the released ones have no episodes.
  if (!episode) return undefined
  const { _id, name, number, duration, images, translations } = episode
  return {
    _id,
    name,
    number,
    duration,
    images,
    translations: translations.map(({ l, t }) => ({ name: l, description: t })),
    trailer: streams.trailer,
  }
}
