// Shorts, and the upright reels with their episodes.
import { imagesOf } from './pictures'
import type { ReelRecord, ShortRecord } from './records'
import { bothLanguages, type RequestContext, streamsOf, titleParts } from './titleParts'

function shortStreams(...given: Parameters<typeof streamsOf>) {
  const { skip: _skip, thumbnails: _thumbnails, ...streams } = streamsOf(...given)
  return streams
}

export function shortItem(record: ShortRecord, { origin, now }: RequestContext) {
  const { seconds, studio } = record
  const parts = titleParts(record, now)
  return {
    ...parts,
    // Its page shows the wide picture right above the title.
    images: { ...parts.images, widescreen: parts.images.background },
    duration: String(seconds),
    studio,
    provider: { name: studio },
    streams: shortStreams(record, seconds, origin),
  }
}

export function reelItem(record: ReelRecord, { origin, now }: RequestContext) {
  const { id, by, clip, kind, number, tags, units, downloads = false } = record
  return {
    ...titleParts(record, now),
    provider: { name: by },
    tags: Object.entries(tags).flatMap(([english, deutsch]) => bothLanguages(english, deutsch)),
    duration: String(units.reduce((sum, [, seconds]) => sum + seconds, 0)),
    ...(kind && { type: kind }),
    ...(number && { number }),
    contentItems: units.map(([name, seconds, text, deutsch = text], index) => {
      const { external_closedcaptions: _captions, ...streams } = shortStreams(
        { ...record, downloads },
        seconds,
        origin,
        clip,
      )
      return {
        _id: `${id}-${index + 1}`,
        number: index + 1,
        name,
        duration: String(seconds),
        images: imagesOf(`${id}-${index + 1}`, ['poster', 'widescreen']),
        translations: text && deutsch ? bothLanguages(text, deutsch) : [],
        tags: [],
        streams,
      }
    }),
  }
}
