// The file that names the newest child (an episode) of each item of a content type.
import * as z from 'zod/mini'
import { ImagesSchema } from './items/shared'
import { keys, type Received } from './parse'

const text = z.string()
const optionalText = z.optional(text)

/** `name` is the language, `description` the text in it. */
export const LatestTranslationSchema = z.object(keys(text, 'name', 'description'))

const newest = {
  name: text,
  /** Unix seconds. */
  releaseDate: z.optional(z.nullable(z.number())),
  images: z.optional(ImagesSchema),
  translations: z.optional(z.array(LatestTranslationSchema)),
  ...keys(optionalText, 'trailer', 'trailer_apple'),
}

export const LatestEntrySchema = z.object({
  ...newest,
  ...keys(optionalText, '_id', 'duration'),
  number: z.optional(z.number()),
})
export const LatestResponseEntrySchema = z.object({ id: text, latest: LatestEntrySchema })
export const LatestResponseSchema = z.array(LatestResponseEntrySchema)

export type LatestEntry = Received<z.output<typeof LatestEntrySchema>>
