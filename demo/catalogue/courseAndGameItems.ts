/*
 * Builds the items of courses and games. A course turns each of its units into a lesson with its
 * own id, images and streams, while a game only repeats its id as the fields that identify it.
 */
import { imagesOf } from './images'
import { type RequestContext, streamsOf, titleFields } from './itemFields'
import type { ArtworkRecord, CourseRecord } from './records'

export const courseItem = (record: CourseRecord, { origin, now }: RequestContext) => ({
  ...titleFields(record, now),
  released: 2026,
  language: 'English',
  difficulty: 'Easy',
  teachers: [{ name: record.by }],
  lessons: record.units.map(([name, seconds, text = ''], index) => {
    // All lessons share the course's clip but pass their own length. `skip` is taken out so that
    // it doesn't reach the lesson's streams.
    const { skip: _notForLessons, ...streams } = streamsOf(record, seconds, origin, record.clip)
    return {
      _id: `${record.id}-${index + 1}`,
      name,
      number: index + 1,
      duration: String(seconds),
      images: imagesOf(`${record.id}-${index + 1}`, ['widescreen', 'poster']),
      translations: [{ l: 'English', t: text }],
      streams,
    }
  }),
})

export const gameItem = (record: ArtworkRecord, { now }: RequestContext) => ({
  ...titleFields(record, now),
  game_id: record.id,
  game_slug: record.id,
  game_affiliate: '',
})
