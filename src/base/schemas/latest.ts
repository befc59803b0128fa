// The file with the newest unit of each item of a type, such as the newest episode of each podcast.
import * as z from 'zod/mini'
import { keys, maybeNumber, maybeText, number, text } from './fieldTypes'
import { ImagesSchema } from './items/shared'
import type { Received } from './parse'

/** `name` is the language, `description` the text in it. */
const LatestTranslationSchema = z.object(keys(text, 'name', 'description'))

const newest = {
  name: text,
  /** Unix seconds. */
  releaseDate: z.optional(z.nullable(number)),
  images: z.optional(ImagesSchema),
  translations: z.optional(z.array(LatestTranslationSchema)),
  ...keys(maybeText, 'trailer', 'trailer_apple'),
}

const LatestEntrySchema = z.object({
  ...newest,
  ...keys(maybeText, '_id', 'duration'),
  number: maybeNumber,
})
export const LatestResponseEntrySchema = z.object({ id: text, latest: LatestEntrySchema })
export const LatestResponseSchema = z.array(LatestResponseEntrySchema)

export type LatestEntry = Received<z.output<typeof LatestEntrySchema>>
