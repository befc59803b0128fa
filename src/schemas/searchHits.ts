// What the service's search finds: titles, songs and people alike.
import * as z from 'zod/mini'
import { ParentalSchema, ReleaseScheduleSchema } from './items/shared'
import { keys, text } from './kinds'
import { settle } from './settle'
import { type PlainObject, recordsOf } from './values'

const SearchHitSchema = z.object({
  ...keys(text, 'id', 'title', 'thumb', 'url', 'subtype', 'provider'),
  cast: z.array(text),
  parental: ParentalSchema,
  releaseSchedule: ReleaseScheduleSchema,
  /** Of songs. */
  ...keys(text, 'albumId', 'albumName'),
})

export const settleHits = (hits: unknown): PlainObject[] =>
  recordsOf(hits).map(hit => settle(SearchHitSchema, hit) as PlainObject)
