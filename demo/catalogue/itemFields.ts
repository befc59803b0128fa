// Builds the fields that items of several types share.
import { imagesOf, portraitFileOf } from './images'
import { type FilmRecord, genres, type SeriesRecord, type TitleRecord } from './records'

/** `origin` is the URL by which the client reaches this server, `now` the time in Unix seconds. */
export type RequestContext = { origin: string; now: number }

/**
 * The unit is seconds, because `now` and the times derived from it are Unix seconds.
 */
const DAY = 86400

/**
 * The pair keeps this order, English first. Genres, translations and the tags of reels all get
 * their texts in this form.
 */
export const bothLanguages = (english: string, deutsch: string) => [
  { l: 'English', t: english },
  { l: 'Deutsch', t: deutsch },
]

// Uses whole days, so that repeated requests on one day get the same item.
export function releaseScheduleOf([first, last]: [number, number], now: number) {
  // Rounds down to midnight UTC, whatever the server's time zone. For `now` = 1767270000 the
  // remainder is 44400, so `today` is 1767225600.
  const today = now - (now % DAY)
  // Offsets may be negative. With that `today`, the days [-1, 2] give "1767139200" and
  // "1767398400", sent as strings.
  const day = (days: number) => String(today + days * DAY)
  return { schedules: [{ start: day(first), end: day(last), country: 'Netherlands', iso3: 'NLD' }] }
}

/**
 * Spread into each ribbon, so a change here alters all three kinds.
 */
const RIBBON = {
  id: 'accent',
  background_color: '#f2a65e',
  text_color: '#20140a',
  text_bold: true,
  border_color: '#f2a65e',
  border_radius: 4,
  border_width: 0,
}
const WEEK = { duration: 7, timeUnit: 'days' }

/**
 * The two named ribbons last a week by `WEEK`, while one with its own texts has a fixed start and
 * end instead.
 */
function ribbonOf(ribbon: NonNullable<TitleRecord['ribbon']>) {
  if (ribbon === 'new') return { type: 'NEWLY_ADDED', ...RIBBON, ...WEEK, texts: { English: 'New', Deutsch: 'Neu' } }
  if (ribbon === 'last chance') {
    return { type: 'LAST_CHANCE', ...RIBBON, ...WEEK, texts: { English: 'Leaving soon', Deutsch: 'Nur noch kurz' } }
  }
  // Both strings have returned by now, so `ribbon` is the record's object of texts by language and
  // passes through unchanged.
  return { type: 'FREE_TEXT', ...RIBBON, start: 1767225600, end: 1893456000, texts: ribbon }
}

/**
 * Callers spread this result first and then set their own keys, which is how stations, cameras and
 * shorts replace `images`. An optional key is left out entirely if the record lacks its value,
 * because spreading `undefined` adds nothing. A genre without an entry in `genres` shows its
 * English name in both languages.
 */
export function titleFields(record: TitleRecord, now: number) {
  const { id, name, text, deutsch, age, locked = false, price, days, ribbon, pictures } = record
  return {
    _id: id,
    name,
    images: imagesOf(id, pictures),
    translations: bothLanguages(text, deutsch),
    genres: record.genres.map(genre => bothLanguages(genre, genres[genre]?.deutsch ?? genre)),
    parental: { enabled: locked, ratings: age ? [{ iso3: 'NLD', rating: age }] : [] },
    placement: { ut_start: '0', ut_end: '0', no_play_on_trial: false },
    share: true,
    ...(days && { releaseschedule: releaseScheduleOf(days, now) }),
    ...(ribbon && { ribbons: [ribbonOf(ribbon)] }),
    ...(price && {
      payperview: {
        enable: true,
        rule: { access_type: 'day', access_length: 2 },
        currencies: [{ iso3: 'EUR', credits_rented: price[0], credits_purchased: price[1] }],
      },
    }),
  }
}

/**
 * The cast keeps the order of the record's keys and the director follows. Somebody who acts and
 * directs therefore appears twice, once per role.
 */
export const castOf = ({ cast, director }: FilmRecord | SeriesRecord) => [
  ...Object.entries(cast).map(([name, role]) => ({ name, role, image: portraitFileOf(name) })),
  ...(director ? [{ name: director, role: 'Director', image: portraitFileOf(director) }] : []),
]

const INTRO = {
  start_seconds: 3,
  end_seconds: 30,
  translations: [
    { name: 'English', description: 'Skip intro' },
    { name: 'Deutsch', description: 'Vorspann überspringen' },
  ],
}

/**
 * An explicit `clip` wins over the clip of the title's first genre, and 'coast' is the last
 * resort. The length is part of the path, so a 45-second trailer of a title with the clip 'coast'
 * is under /media/vod/coast/45.
 */
const mediaFolder = ({ genres: [genre = ''] }: TitleRecord, seconds: number, origin: string, clip?: string) =>
  `${origin}/media/vod/${clip ?? genres[genre]?.clip ?? 'coast'}/${seconds}`

/**
 * A title without a trailer yields an empty string rather than a missing value. A 'dead' one gets
 * a URL of the usual form that ends in withdrawn.m3u8 instead of master.m3u8.
 */
export function trailerAddress(record: TitleRecord, origin: string, clip?: string): string | undefined {
  if (record.trailer === 'none') return ''
  return `${mediaFolder(record, 45, origin, clip)}/${record.trailer === 'dead' ? 'withdrawn' : 'master'}.m3u8`
}

/**
 * Everything hangs off one folder, so `clip` and `seconds` move the video, thumbnails and
 * subtitles together. Downloads are allowed unless the record says otherwise; `reelItem` passes a
 * changed copy of its record to reverse that default.
 */
export function streamsOf(record: TitleRecord, seconds: number, origin: string, clip?: string) {
  const folder = mediaFolder(record, seconds, origin, clip)
  return {
    url: `${folder}/master.m3u8`,
    thumbnails: `${folder}/thumbnails.vtt`,
    external_subtitles: [
      { language: 'English', iso2: 'en', url: `${folder}/subtitles-en.vtt` },
      { language: 'Deutsch', iso2: 'de', url: `${folder}/subtitles-de.vtt` },
    ],
    external_closedcaptions: [{ language: 'English', iso2: 'en', url: `${folder}/captions-en.vtt` }],
    ...(record.intro && { skip: [INTRO] }),
    allow_downloads: record.downloads ?? true,
    expiration_downloads: '0',
  }
}
