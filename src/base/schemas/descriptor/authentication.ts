// The pages that open before Home, such as the sign-in page, and the operator's identity provider.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeText, text } from '../fieldTypes'
import { BaseComponentRefsSchema } from './shared'

/**
 * No member is required, so a page that must have a header can give an empty record.
 */
const AuthHeaderSchema = z.strictObject({
  ...keys(maybeText, 'title_color', 'sub_color', 'title_size', 'sub_size'),
  ...keys(maybeFlag, 'title_bold', 'sub_bold'),
})

// An operator's text (HTML) by language.
const DisclaimerTranslationsSchema = z.strictObject({
  name: text,
  translations: z.array(z.strictObject(keys(maybeText, 'l', 't', 'name', 'description', '_id'))),
  _id: maybeText,
})

/**
 * Plain records of fields and not schemas, so that they can be spread into several strict objects.
 * A field added here is accepted on each page built from them.
 */
const plainPage = { type: maybeText, components: BaseComponentRefsSchema }
const page = { ...plainPage, header: AuthHeaderSchema }
const TextPageSchema = z.strictObject({
  ...page,
  text: maybeText,
  translations: z.optional(DisclaimerTranslationsSchema),
})

/**
 * Strict and without `type`, so these pages are refused if they carry the `type` that the other
 * pages may have.
 */
const UnreadPageSchema = z.strictObject({
  components: BaseComponentRefsSchema,
  header: z.optional(AuthHeaderSchema),
})

/**
 * The list as a whole may be absent, but one that is present must name its `list`.
 */
const maybeProfileList = z.optional(z.strictObject({ list: text, ...keys(maybeText, 'type', 'name', '_id') }))

/**
 * `avatars` is required but may be empty. `align` and `shape` accept just the exact spellings
 * given, including the capital.
 */
const AuthProfilesSchema = z.strictObject({
  ...page,
  text: maybeText,
  avatars: z.array(z.strictObject({ image: text, _id: maybeText })),
  align: z.optional(z.enum(['Vertical', 'Horizontal', 'Grid'])),
  content: z.optional(z.strictObject({ ...keys(maybeProfileList, 'kids_list', 'regular_list'), type: maybeText })),
  ...keys(maybeText, 'default_avatar', 'default_kids_avatar'),
  shape: z.optional(z.enum(['Round', 'Rounded', 'Square'])),
})

/**
 * No member is required, so an empty record passes and code that reads these values has to handle
 * absent ones.
 */
const EvergentConfigSchema = z.strictObject({
  ...keys(maybeText, 'partnerUrl', 'callbackUrl', 'apiUrl', 'salt', 'qrCodeVerifyUrl'),
  ...keys(maybeText, 'partnerUrlMobile', 'apiKey', 'partnerId'),
})

// The application supports only the provider "evergent".
const IdentityProviderSchema = z.strictObject({
  provider: z.enum(['auth0', 'okta', 'azure', 'keycloak', 'evergent', 'quenvik']),
  evergent: z.optional(EvergentConfigSchema),
  ...keys(z.optional(z.strictObject(keys(text, 'clientId', 'domain', 'clientSecret'))), 'auth0', 'okta'),
  azure: z.optional(z.strictObject(keys(text, 'clientId', 'tenantName', 'policyName', 'clientSecret'))),
  keycloak: z.optional(z.strictObject(keys(text, 'clientId', 'realmUrl', 'clientSecret'))),
})

/**
 * `language`, `onboarding`, `disclaimer`, `login`, `registration`, `profiles` and `connect` must
 * be present, and the other members may be left out. `registration` isn't a `TextPageSchema`: it
 * takes a `text`, but `translations` there is an unknown key.
 */
export const AuthenticationSchema = z.strictObject({
  idp: z.optional(IdentityProviderSchema),
  language: z.strictObject(plainPage),
  onboarding: z.strictObject({ ...page, slides: z.array(z.strictObject({ image: text })) }),
  disclaimer: TextPageSchema,
  login: TextPageSchema,
  registration: z.strictObject({ ...page, text: maybeText }),
  profiles: AuthProfilesSchema,
  services: z.optional(TextPageSchema),
  connect: z.strictObject({ ...page, webtv_url: maybeText }),
  pwa: z.optional(z.strictObject({ components: BaseComponentRefsSchema })),
  ...keys(z.optional(UnreadPageSchema), 'forgot', 'getstarted', 'pwreset', 'service_selection'),
  styling: z.optional(z.strictObject({ header: z.optional(AuthHeaderSchema) })),
})
