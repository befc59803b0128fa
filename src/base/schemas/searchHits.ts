// The results of the service's search: titles, songs and people.
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { keys, text } from './fieldTypes'
import { ParentalSchema, ReleaseScheduleSchema } from './items/shared'
import { type PlainObject, recordsOf } from './values'

const SearchHitSchema = z.object({
  ...keys(text, 'id', 'title', 'thumb', 'url', 'subtype', 'provider'),
  cast: z.array(text),
  parental: ParentalSchema,
  releaseSchedule: ReleaseScheduleSchema,
  /** The album of a song. */
  ...keys(text, 'albumId', 'albumName'),
})

export const coerceSearchHits = (hits: unknown): PlainObject[] =>
  recordsOf(hits).map(hit => coerce(SearchHitSchema, hit) as PlainObject)
