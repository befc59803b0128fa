// The results of the service's search. Titles, songs and people have the same form.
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
  /** Only songs have an album. */
  ...keys(text, 'albumId', 'albumName'),
})

export const coerceSearchHits = (hits: unknown): PlainObject[] =>
  recordsOf(hits).map(hit => coerce(SearchHitSchema, hit) as PlainObject)
