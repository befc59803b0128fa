// Fields that several types of catalogue items share, in their normalised form.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeText, number, text } from '../fieldTypes'

/** Artwork: full URLs, or names of stored images. */
export const ImagesSchema = z.strictObject(
  keys(maybeText, 'widescreen', 'background', 'square', 'poster', 'logo', 'tile'),
)

/** `rating` is a name from the descriptor's age ratings. */
const ParentalRatingSchema = z.strictObject(keys(text, 'iso3', 'rating'))

/** `enabled` locks the item. */
export const ParentalSchema = z.strictObject({
  enabled: maybeFlag,
  ratings: z.array(ParentalRatingSchema),
})

export const PlacementSchema = z.strictObject({ ...keys(text, 'ut_start', 'ut_end'), no_play_on_trial: flag })

/** `l` is the language's name ("English"), `t` the text in it. */
export const TranslationsSchema = z.strictObject(keys(text, 'l', 't'))
export const TagSchema = TranslationsSchema
const GenreTranslationSchema = TranslationsSchema

/** One genre: its labels in several languages. */
export const GenreSchema = z.array(GenreTranslationSchema)

/** `start` and `end` are unix seconds written as text. */
const ScheduleSchema = z.strictObject({ ...keys(text, 'start', 'end', 'country', 'iso3'), _id: maybeText })
export const ReleaseScheduleSchema = z.strictObject({ schedules: z.array(ScheduleSchema) })

const DRMSchema = z.strictObject({ drm_enabled: flag, drm_type: text })

const SecuritySchema = z.strictObject({
  ...keys(flag, 'akamai_token', 'flussonic_token', 'legacy_token'),
  akamai_token_v3: maybeFlag,
  drm: DRMSchema,
})

/** Known keys: `iso3`, and the prices in wallet credits `credits_rented` and `credits_purchased`. */
const CurrencySchema = z.record(text, z.unknown())

export const PayPerViewSchema = z.strictObject({
  enable: flag,
  /** How long a rental lasts: `access_length` units of `access_type` ("day"). */
  rule: z.optional(z.looseObject({ access_type: maybeText, access_length: z.optional(z.coerce.number()) })),
  currencies: z.optional(z.array(CurrencySchema)),
})

export const AdsSchema = z.strictObject({
  ...keys(maybeFlag, 'ticker_enabled', 'overlay_enabled', 'preroll_enabled'),
  vast_url: text,
})

export const ActorsSchema = z.strictObject(keys(text, 'name', 'role', 'image'))

const ribbonStyle = {
  ...keys(text, 'id', 'background_color', 'border_color', 'text_color'),
  ...keys(number, 'border_radius', 'border_width'),
  text_bold: flag,
  /** The label by language name. */
  texts: z.record(text, text),
}
const daysOfWindow = { duration: number, timeUnit: z.literal('days') }

const NewlyAddedRibbonSchema = z.strictObject({
  type: z.literal('NEWLY_ADDED'),
  ...ribbonStyle,
  ...daysOfWindow,
})
const LastChanceRibbonSchema = z.strictObject({
  type: z.literal('LAST_CHANCE'),
  ...ribbonStyle,
  ...daysOfWindow,
})
/** `start` and `end` are in unix seconds. */
const FreeTextRibbonSchema = z.strictObject({
  type: z.literal('FREE_TEXT'),
  ...ribbonStyle,
  ...keys(number, 'start', 'end'),
})
const RibbonSchema = z.discriminatedUnion('type', [
  NewlyAddedRibbonSchema,
  FreeTextRibbonSchema,
  LastChanceRibbonSchema,
])

export const SharedContentTypeShape = {
  ...keys(text, '_id', 'name'),
  images: ImagesSchema,
  /** True if the item requires a larger subscription. */
  upsell: maybeFlag,
  share: maybeFlag,
  ribbons: z.optional(z.array(RibbonSchema)),
  parental: z.optional(ParentalSchema),
  /** If an item has both fields, `releaseschedules` takes precedence. */
  ...keys(z.optional(ReleaseScheduleSchema), 'releaseschedule', 'releaseschedules'),
  security: z.optional(SecuritySchema),
  genres: z.optional(z.array(GenreSchema)),
  tags: z.optional(z.array(TagSchema)),
  provider: z.optional(z.strictObject({ name: text })),
  ...keys(z.optional(z.array(TranslationsSchema)), 'translations', 'taglines'),
}
