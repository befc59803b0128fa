// Channels, radio stations, cameras, and recordings of a channel's programmes.
import * as z from 'zod/mini'
import { ProgramSchema } from '../epg'
import { flag, keys, maybeNumber, maybeText, number, text } from '../fieldTypes'
import { AdsSchema, PayPerViewSchema, PlacementSchema, SharedContentTypeShape } from './shared'
import { CamsStreamSchema, ChannelsStreamSchema, RadiosStreamSchema } from './streams'

/** The application doesn't use this record. */
const ChannelEpgSourceSchema = z.strictObject({
  ...keys(text, 'epg_url_id', 'epg_url_channel', 'epg_import_start_date'),
  epg_import_end_date: maybeText,
})

/**
 * All four flags and the URL are required, so a record that lacks one of them fails to parse.
 */
const CamInteractiveTvSchema = z.strictObject({
  ...keys(flag, 'catchuptv_enabled', 'recordings_enabled', 'pausetv_enabled', 'preview_enabled'),
  alternative_url: text,
})

/**
 * Takes over the camera fields through `.shape`, so a field added there is also expected of
 * channels and, through `ChannelsSchema`, of recordings.
 */
const ChannelInteractiveTvSchema = z.strictObject({
  ...CamInteractiveTvSchema.shape,
  catchuptv_days: maybeNumber,
  transcoder: maybeText,
})

const live = {
  ...SharedContentTypeShape,
  number: number,
  placement: PlacementSchema,
  payperview: z.optional(PayPerViewSchema),
  ads: z.optional(AdsSchema),
}

/**
 * `RecordingsSchema` spreads this shape and then replaces `_contentType`. A field that becomes
 * required here is therefore required of recordings too.
 */
export const ChannelsSchema = z.strictObject({
  ...live,
  _contentType: z.literal('Channels'),
  epg: ChannelEpgSourceSchema,
  interactivetv: ChannelInteractiveTvSchema,
  streams: z.optional(ChannelsStreamSchema),
})

/** The recorded channel, with the recorded programme. */
export const RecordingsSchema = z.strictObject({
  ...ChannelsSchema.shape,
  _contentType: z.literal('Recordings'),
  program: ProgramSchema,
})

/**
 * There is no `interactivetv` here, and a strict object rejects keys that it doesn't list, so a
 * station with that record fails to parse.
 */
export const RadiosSchema = z.strictObject({
  ...live,
  _contentType: z.literal('Radios'),
  epg: ChannelEpgSourceSchema,
  streams: z.optional(RadiosStreamSchema),
})

/**
 * Cameras have no `epg`, and their `interactivetv` rejects `catchuptv_days` and `transcoder`,
 * which only the channel form lists.
 */
export const CamsSchema = z.strictObject({
  ...live,
  _contentType: z.literal('Cams'),
  interactivetv: CamInteractiveTvSchema,
  streams: z.optional(CamsStreamSchema),
})
