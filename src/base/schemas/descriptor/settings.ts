// The operator's feature switches and service settings.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeList, maybeNumber, maybeText, number, text } from '../fieldTypes'

/**
 * A cart may be left out, but one that is given needs both `id` and `name`. Null fails, since
 * `z.optional` only lets undefined through.
 */
const maybeCart = z.optional(z.strictObject({ ...keys(text, 'id', 'name'), _id: maybeText }))

/**
 * Every field but `_id` is required, so a single app without a `nested_image` makes the whole
 * settings object fail.
 */
const NestedAppSchema = z.strictObject({
  ...keys(text, 'packageid', 'appid', 'deployment', 'service', 'name', 'nested_name', 'nested_image'),
  _id: maybeText,
})

/**
 * `ratings` must be an array but may be empty, and its entries have no required field.
 */
const AgeRatingConfigSchema = z.strictObject({
  name: text,
  ratings: z.array(z.strictObject({ ...keys(maybeText, 'name', 'type', '_id'), locked: maybeFlag })),
  _id: maybeText,
})

/**
 * An absent list and an empty one both pass, and they stay distinct after parsing.
 */
const maybeTexts = z.optional(z.array(text))

/**
 * One rule for a tier. `match` is required but may be `{}`, and each condition can stand alone: `{
 * device_year_max: 2018 }` is valid without a minimum year. The bucket and its `match` are loose,
 * so new conditions don't break parsing, whereas a `tier` other than the three listed does.
 */
const BucketSchema = z.looseObject({
  name: text,
  match: z.looseObject({
    platforms: maybeTexts,
    models: maybeTexts,
    ...keys(maybeNumber, 'device_year_max', 'device_year_min', 'total_ram_max_mb'),
    os_version_max: maybeText,
    set_top_box: maybeFlag,
  }),
  tier: z.enum(['high', 'balanced', 'lite']),
  pin: maybeFlag,
})

// Rules that choose the performance tier of a device, and adjust the tiers' flags.
const PerformanceSchema = z.looseObject({
  enabled: maybeFlag,
  buckets: z.optional(z.array(BucketSchema)),
  tier_overrides: z.optional(z.record(text, z.record(text, z.union([flag, number, text])))),
  thresholds: z.optional(z.record(text, number)),
})

/**
 * Each number is optional, so the operator can set a few of them. The object is strict, so a new
 * weight must be named here first, or settings that contain it fail.
 */
const SmartRailsSettingsSchema = z.strictObject({
  ...keys(maybeNumber, 'start_threshold', 'unlock_step', 'min_watch_pct', 'favorite_weight', 'recency_half_life_days'),
  ...keys(maybeNumber, 'weight_genre', 'weight_mood', 'weight_tag', 'w_facet', 'w_contenttype'),
  ...keys(maybeNumber, 'min_score', 'mmr_lambda'),
  _id: maybeText,
})

/**
 * `theme` is the one field without an optional form, and its entries aren't checked here, so `{
 * theme: [] }` is enough. Keys must match to the letter, including the spelling of
 * `epg_rentention`, because the object is strict. `performance` is loose inside: an unknown key
 * passes within it but fails beside it. `sleep_mode_setting`, `abr_strategy` and `performance` may
 * also be null, so a check for undefined alone doesn't cover them.
 */
export const SettingsSchema = z.strictObject({
  theme: z.array(z.unknown()),

  ...keys(maybeText, 'phone', 'whatsapp', 'email', 'website', 'webtv', 'webshop_id', 'offer_type'),
  ...keys(maybeCart, 'register_cart', 'anonymous_cart', 'register_subscription'),

  ...keys(maybeFlag, 'enable_nested', 'enable_profiles', 'enable_kids_profile', 'enable_onboarding'),
  ...keys(maybeFlag, 'enable_delete_userdata', 'enable_signup', 'enable_connectcode', 'enable_register'),
  ...keys(maybeFlag, 'enable_anonymous', 'enable_torlix', 'enable_generative_ui', 'enable_upsell'),
  ...keys(maybeFlag, 'enable_forgot', 'enable_change'),
  nested_apps: z.optional(z.array(NestedAppSchema)),
  kids_profile_age_rating: maybeText,
  languages: z.optional(z.array(z.strictObject({ ...keys(text, 'name', 'code'), _id: maybeText }))),
  agerating: z.optional(AgeRatingConfigSchema),

  ...keys(maybeFlag, 'allow_favorites', 'allow_watchlist', 'allow_playlists', 'allow_downloads'),
  ...keys(maybeFlag, 'show_info_manual', 'show_info_subscription', 'show_info_messages', 'show_info_support'),
  ...keys(maybeFlag, 'show_info_apps', 'show_info_about', 'show_info_devices', 'show_info_logout'),
  ...keys(maybeFlag, 'show_info_updates', 'show_info_refresh', 'show_info_disclaimer'),
  ...keys(maybeFlag, 'show_series_episode_numbers', 'show_album_song_numbers'),
  ...keys(maybeFlag, 'show_podcast_episode_numbers', 'show_course_lesson_numbers'),
  enable_press_and_hold: maybeFlag,
  epg_rentention: maybeNumber,
  clock_format: maybeText,

  ...keys(maybeNumber, 'forward_value', 'rewind_value'),
  sleep_mode_setting: z.nullish(number),
  abr_strategy: z.nullish(z.enum(['low', 'high', 'automatic'])),
  performance: z.nullish(PerformanceSchema),

  // The application doesn't use the fields below.
  ...keys(maybeText, 'skype', 'app_classification', 'ai_prompt_instruction'),
  ...keys(maybeFlag, 'enable_direct_to_television', 'enable_login', 'show_info_renewal', 'show_info_review'),
  ...keys(maybeFlag, 'show_change_language', 'show_change_parental_code', 'show_change_clock'),
  ...keys(maybeFlag, 'objectstorage', 'objectstowhorage'),
  smart_rails: z.optional(SmartRailsSettingsSchema),
  ai_training_menus: maybeList,
})
