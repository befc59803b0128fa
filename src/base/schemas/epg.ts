// The files of the programme guide, with abbreviated keys and times in unix seconds.
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { flag, keys, maybeText, number, text } from './fieldTypes'
import type { Received } from './parse'
import { recordsOf } from './values'

const genres = z.array(text)

const EpgPersonSchema = z.strictObject(keys(text, 'name', 'image'))
const people = z.optional(z.array(EpgPersonSchema))

const MetaSchema = z.strictObject({
  /** Actors, directors and writers. */
  cr: z.optional(z.strictObject({ ac: people, di: people, wr: people })),
  /** Genres and year. */
  ge: z.optional(genres),
  ye: maybeText,
})

export const ProgramSchema = z.strictObject({
  /** Identifier, title and description. */
  ...keys(text, 'i', 'n', 'd'),
  /** Start and end. */
  ...keys(number, 's', 'e'),
  /** Landscape image, portrait image and logo. */
  ...keys(text, 'm', 'r', 'l'),
  /** Age rating label. */
  p: text,
  mt: z.optional(MetaSchema),
  /** Whether catch-up is available if the channel offers it. */
  cu: flag,
  ge: genres,
})

/** `i` is the `_id` of the channel's catalogue item, `m` the channel's logo, `d` the channel's number. */
export const EpgDataSchema = z.strictObject({
  ...keys(text, 'i', 'n', 'm'),
  ...keys(flag, 'ca', 're', 'pt', 'pa'),
  d: number,
  epg: z.array(ProgramSchema),
})

export type EpgChannel = Received<z.output<typeof EpgDataSchema>>
export type EpgProgram = Received<z.output<typeof ProgramSchema>>

/** The genres in `mt` take precedence. */
export const genresOfProgram = ({ mt, ge = [] }: EpgProgram): readonly string[] => (mt?.ge?.length ? mt.ge : ge)

/** Leaves out rows without a channel, and programmes without valid times. */
export const coerceGuide = (file: unknown): EpgChannel[] =>
  recordsOf(file).flatMap(received => {
    const row = coerce(EpgDataSchema, received) as EpgChannel
    const epg = (row.epg ?? []).filter(({ s, e }) => s && Number(s) < Number(e))
    return row.i === undefined ? [] : { ...row, epg }
  })
