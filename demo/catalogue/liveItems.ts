// Builds the items of radio stations and cameras, and the radio guide.
import { imagesOf } from './images'
import { type RequestContext, titleFields } from './itemFields'
import { audio, type CamRecord, type StationRecord } from './records'

/** The hours at which a station's six shows begin, and at which the last one ends. */
const SHOW_HOURS = [0, 6, 10, 13, 16, 19, 24]

/**
 * Each platform key gets the same URL, because the demo has one stream per item.
 */
const sameStreamEverywhere = (url: string) => ({ urls: { standard_url: url, ios_tvos: url, tizen_webos: url } })

/**
 * `images` has to follow the spread to replace the one from `titleFields`. The number is the
 * position in `audio.radios`, found by identity: pass the record from that array, as a copy would
 * get 0.
 */
export function stationItem(record: StationRecord, { origin, now }: RequestContext) {
  const { id, tune } = record
  return {
    ...titleFields(record, now),
    images: imagesOf(id, ['square', 'logo']),
    number: audio.radios.indexOf(record) + 1,
    epg: { epg_url_id: '', epg_url_channel: '', epg_import_start_date: '' },
    streams: sameStreamEverywhere(
      `${origin}/media/${tune ? `radio/${tune}/${id}.mp3` : `live/studio/${id}/sound-de.m3u8`}`,
    ),
  }
}

/**
 * Shows are placed by index: show 0 runs from 0 to 6 o'clock and show 5 from 19 to 24. A station
 * without shows gets an empty `epg`.
 */
export function radioGuide(date: Date) {
  // Works on a copy, so the caller's date stays unchanged. Hour 24 rolls over to midnight of the
  // next day. Only the hour and what is below zero in it change: minutes and seconds of `date` are
  // kept, so it should be a full hour.
  const timeAt = (hour = 0) => new Date(date).setHours(hour) / 1000
  return audio.radios.map(({ id, name, text, shows = [] }, index) => ({
    i: id,
    n: name,
    m: imagesOf(id).square,
    d: index + 1,
    epg: shows.map((n, show) => {
      const [s, e] = [timeAt(SHOW_HOURS[show]), timeAt(SHOW_HOURS[show + 1])]
      return { i: `${id}-${s}`, n, d: text, s, e, m: '', r: '', l: '', p: 'AL', cu: false, ge: [] }
    }),
  }))
}

/**
 * As with stations, `images` overrides the shared field and the number depends on the record being
 * the very object in `audio.cams`.
 */
export const camItem = (record: CamRecord, { origin, now }: RequestContext) => ({
  ...titleFields(record, now),
  images: imagesOf(record.id, ['square', 'widescreen']),
  number: audio.cams.indexOf(record) + 1,
  interactivetv: {
    catchuptv_enabled: false,
    recordings_enabled: false,
    pausetv_enabled: false,
    preview_enabled: true,
    alternative_url: '',
  },
  streams: sameStreamEverywhere(`${origin}/media/live/${record.clip}/${record.id}/index.m3u8`),
})
