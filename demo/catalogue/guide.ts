// Builds the programme guide: one file for each bundle of channels and day, and one with all details for each channel
// and day.
import { channelItem, channelNumber } from './channelItem'
import { recordsInBundle } from './folders'
import { fileNameOf, imageAddress, portraitFileOf } from './images'
import type { RequestContext } from './itemFields'
import { type ChannelRecord, channels, films } from './records'
import { type Broadcast, scheduleOf } from './schedule'

const DAYS_BACK = 7
const DAYS_AHEAD = 3

/** Parses a day such as "05-3-2026" into the midnight at which it begins. Undefined if the guide doesn't cover it. */
export function parseGuideDay(text: string, now: number): Date | undefined {
  // Missing parts become 0. Text that isn't a number becomes NaN, which fails the comparisons
  // below and so gives undefined.
  const [day = 0, month = 0, year = 0] = text.split('-').map(Number)
  const date = new Date(year, month - 1, day)
  const today = new Date(now * 1000).setHours(0, 0, 0, 0)
  // Rounding absorbs clock changes: after a day of 23 hours the quotient is about 0.96, which
  // still counts as 1.
  const dayOffset = Math.round((date.getTime() - today) / 86_400_000)
  // Date moves an impossible day into the next month, so 31 February comes back as 3 March and no
  // longer equals the day that was asked for.
  return date.getDate() === day && dayOffset >= -DAYS_BACK && dayOffset <= DAYS_AHEAD ? date : undefined
}

/**
 * The id joins channel and start time, so a broadcast over midnight has the same id in the files
 * of both days. An age set on the channel overrides that of the programme.
 */
function programRecord(channel: ChannelRecord, { program, film, start, end }: Broadcast, origin: string) {
  const { name, text, genre, age = 'AL' } = program
  // A film uses the images of its catalogue id; other programmes use their name, converted as in
  // registerCatalogueImages.
  const imageUrl = (variant: string) => imageAddress(origin, 'programmes', `${film ?? fileNameOf(name)}-${variant}.jpg`)
  return {
    i: `${channel.id}-${start}`,
    n: name,
    d: text,
    s: start,
    e: end,
    m: imageUrl('still'),
    r: imageUrl('poster'),
    l: '',
    p: channel.age ?? age,
    cu: true,
    ge: [genre],
  }
}

const people = (names: string[] = []) => names.map(name => ({ name, image: portraitFileOf(name) }))

function creditsOf({ program: { genre, cast, director }, film, start }: Broadcast) {
  // A broadcast without a film from the catalogue gets the year in which it is shown.
  const year = films.find(({ id }) => id === film)?.year ?? new Date(start * 1000).getFullYear()
  return {
    ye: String(year),
    ge: [genre],
    cr: { ac: people(cast), di: people(director ? [director] : []), wr: [] },
  }
}

export function guideFile(bundle: string, date: Date, context: RequestContext) {
  const inBundle = recordsInBundle('channels', bundle)
  // Starts from `channels` rather than the bundle, which keeps the full channel type for the
  // fields below. A channel is left out only if `guide` is exactly false; undefined means it has
  // one.
  return channels
    .filter(channel => inBundle.includes(channel) && channel.guide !== false)
    .map(channel => {
      // Takes the flags from the channel's item, so the guide and the channel can't disagree about
      // them.
      const { interactivetv, images } = channelItem(channel, context)
      return {
        i: channel.id,
        n: channel.name,
        m: images.square,
        d: channelNumber(channel),
        ca: interactivetv.catchuptv_enabled,
        re: interactivetv.recordings_enabled,
        pt: interactivetv.pausetv_enabled,
        pa: channel.locked ?? false,
        epg: scheduleOf(channel, date).map(broadcast => programRecord(channel, broadcast, context.origin)),
      }
    })
}

export function programDetails(id: string, date: Date, { origin }: RequestContext) {
  const channel = channels.find(one => one.id === id)
  // An unknown channel gives undefined, while a known one gives the guide's programmes with their
  // credits added.
  return (
    channel &&
    scheduleOf(channel, date).map(broadcast => ({
      ...programRecord(channel, broadcast, origin),
      mt: creditsOf(broadcast),
    }))
  )
}
