// The operator's branding, such as names and logos.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeList, maybeText, text } from '../fieldTypes'

/**
 * The object is strict, so a key that isn't listed here fails the check. `BrandingSchema` uses
 * this schema for both `dep` and `ser`.
 */
const DBConfigSchema = z.strictObject({
  ...keys(text, 'hostname', 'region', 'label', 'key', 'hosting'),
  _id: maybeText,
})

/**
 * Both default images must be there once `background_images` is given. The `_kids` variants come
 * from the `maybeText` group, so they don't have to be.
 */
const BackgroundImagesSchema = z.strictObject({
  ...keys(text, 'portrait', 'landscape'),
  ...keys(maybeText, 'portrait_kids', 'landscape_kids', '_id'),
})

const LogosSchema = z.strictObject({
  ...keys(text, 'logo', 'icon', 'favicon'),
  ...keys(maybeText, 'logo_kids', 'icon_kids', 'nested', '_id'),
})

const AppStoreLinkTranslationSchema = z.strictObject({
  language: text,
  ...keys(maybeText, 'google_text', 'amazon_text', 'apple_text', 'samsung_text'),
  ...keys(maybeText, 'lg_text', 'vidaa_text', 'roku_text', 'apk_text', '_id'),
})

/**
 * Store addresses sit directly on this object, while the texts for them are in `translations`, one
 * entry per `language`. Nothing here compares the entries, so two with the same language pass.
 */
const AppStoreLinksSchema = z.strictObject({
  ...keys(maybeText, 'google_url', 'amazon_url', 'apple_url', 'samsung_url'),
  ...keys(maybeText, 'lg_url', 'vidaa_url', 'roku_url', 'apk_url', '_id'),
  translations: z.optional(z.array(AppStoreLinkTranslationSchema)),
})

/**
 * Only the first four texts are required. The nested objects are optional as a whole, but a given
 * one must be complete: `logos` with just `logo` fails for lack of `icon` and `favicon`.
 */
export const BrandingSchema = z.strictObject({
  ...keys(text, 'name', 'packageid', 'deployment', 'service'),
  ...keys(maybeText, 'nested_name', 'appid', 'castingid', 'appleid', 'webosid', 'tizenid', 'kaiosid', 'template_image'),
  enabled: maybeFlag,
  background_images: z.optional(BackgroundImagesSchema),
  logos: z.optional(LogosSchema),
  app_store_links: z.optional(AppStoreLinksSchema),
  dbs: z.optional(z.strictObject({ ...keys(DBConfigSchema, 'dep', 'ser'), _id: maybeText })),
  chromecast: z.optional(z.strictObject({ ...keys(maybeText, 'color', 'css', '_id'), logo: maybeList })),
})
