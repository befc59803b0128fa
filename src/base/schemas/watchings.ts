// The items that a profile has watched or put on its watchlist, with their playback positions.
// Positions and durations are seconds.
import * as z from 'zod/mini'
import { keys, maybeNumber, maybeText, number, text } from './fieldTypes'
import { ImagesSchema, ParentalSchema } from './items/shared'
import type { Received, StrictUnion } from './parse'

const ProgressSchema = z.strictObject(keys(number, 'duration', 'position'))

/** `subChildIndex` is the index of an episode's season. */
const ChildProgressSchema = z.strictObject({
  _id: text,
  ...keys(number, 'childIndex', 'duration', 'position'),
  subChildIndex: maybeNumber,
})

/** A channel's programme, with keys of the guide. */
const ChannelProgramEntrySchema = z.strictObject({
  ...keys(text, '_id', 'n', 'd', 'r', 'l', 'm'),
  ...keys(number, 's', 'e', 'duration', 'position'),
})

// Fields with which the entry can be shown without the catalogue.
const item = {
  _id: text,
  name: maybeText,
  images: z.optional(ImagesSchema),
  parental: z.optional(ParentalSchema),
}

/** In `children` and `programs`, the last member is the most recent one. */
export const WatchingEntrySchema = z.discriminatedUnion('kind', [
  z.strictObject({ ...item, kind: z.literal('scalar'), progress: ProgressSchema }),
  z.strictObject({ ...item, kind: z.literal('none') }),
  z.strictObject({ ...item, kind: z.literal('children'), children: z.array(ChildProgressSchema) }),
  z.strictObject({ ...item, kind: z.literal('programs'), programs: z.array(ChannelProgramEntrySchema) }),
])

export type WatchingEntry = StrictUnion<Received<z.output<typeof WatchingEntrySchema>>>
