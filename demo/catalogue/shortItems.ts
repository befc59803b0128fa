/*
 * Builds the items of shorts and reels from the shared title fields and streams. Both pass through
 * `shortStreams`, which strips what these formats don't carry. A short is a single video with the
 * record's length, while a reel is a sequence of episodes, each with its own streams, and its
 * duration is their sum.
 */
import { imagesOf } from './images'
import { bothLanguages, type RequestContext, streamsOf, titleFields } from './itemFields'
import type { ReelRecord, ShortRecord } from './records'

/**
 * Takes the parameters of `streamsOf` as they are, so the two signatures can't drift apart.
 */
function shortStreams(...options: Parameters<typeof streamsOf>) {
  const { skip: _skip, thumbnails: _thumbnails, ...streams } = streamsOf(...options)
  return streams
}

export function shortItem(record: ShortRecord, { origin, now }: RequestContext) {
  const { seconds, studio } = record
  const fields = titleFields(record, now)
  return {
    ...fields,
    // The page of a short shows this image directly above the title, so it needs one without lettering.
    images: { ...fields.images, widescreen: fields.images.background },
    duration: String(seconds),
    studio,
    provider: { name: studio },
    streams: shortStreams(record, seconds, origin),
  }
}

/**
 * Downloads are off unless the record allows them, the reverse of the default in `streamsOf`.
 * Episodes of 60, 75 and 90 seconds give the duration "225".
 */
export function reelItem(record: ReelRecord, { origin, now }: RequestContext) {
  const { id, by, clip, kind, number, tags, units, downloads = false } = record
  return {
    ...titleFields(record, now),
    provider: { name: by },
    tags: Object.entries(tags).flatMap(([english, deutsch]) => bothLanguages(english, deutsch)),
    duration: String(units.reduce((sum, [, seconds]) => sum + seconds, 0)),
    ...(kind && { type: kind }),
    ...(number && { number }),
    contentItems: units.map(([name, seconds, text, deutsch = text], index) => {
      // The copy carries the `downloads` default, which `streamsOf` would otherwise take as true.
      // Passing `clip` overrides the clip of the first genre.
      const { external_closedcaptions: _captions, ...streams } = shortStreams(
        { ...record, downloads },
        seconds,
        origin,
        clip,
      )
      // Without a German text, the English one fills both languages. Without any text,
      // `translations` is empty.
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
