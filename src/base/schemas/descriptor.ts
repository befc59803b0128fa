// The schema of the operator's descriptor, which configures the application.
import * as z from 'zod/mini'
import { AuthenticationSchema } from './descriptor/authentication'
import { BrandingSchema } from './descriptor/branding'
import { AppComponentsSchema } from './descriptor/components'
import type { ScreenElement } from './descriptor/elements'
import { ScreenContentEntrySchema, ScreenHeroEntrySchema } from './descriptor/entries'
import { ExtraMenuSchema, MenuEntrySchema } from './descriptor/menus'
import { NavigatorsSchema } from './descriptor/navigators'
import { CastoolaVastSchema } from './descriptor/player'
import { ExtraScreenSchema, type ReceivedScreen, ScreenSchema } from './descriptor/screens'
import { SettingsSchema } from './descriptor/settings'
import { StorageSchema } from './descriptor/storage'
import { ThemeSchema } from './descriptor/theme'
import { flag, keys, maybeAnything, maybeFlag, maybeNumber, maybeText, number, text } from './fieldTypes'
import { describeFaults, type Received } from './parse'

/**
 * Accepts null as well as an absent key.
 */
const maybeNullText = z.nullish(text)

// Metadata of the operator's editing system.
const editingMetadata = {
  ...keys(maybeNumber, 'versionNumber', '__v'),
  ...keys(maybeText, 'versionType', 'familyId', 'publishedAt', 'versionDescription'),
  isActiveProduction: maybeFlag,
  ...keys(maybeNullText, 'promotedAt', 'status', 'basedOn', 'lockedAt', 'lockedBy'),
  ...keys(maybeNullText, 'stagingPublishedAt', 'stagingPublishedBy', 'productionPublishedAt', 'productionPublishedBy'),
  ...keys(maybeNullText, 'pinLockHash', 'pinLockedAt', 'pinLockedBy', 'pinResetAt', 'pinResetBy'),
  pinFailedAttempts: z.nullish(number),
  pinLockoutUntil: z.nullish(z.union([text, number])),
  query_params: maybeAnything,
}

/**
 * Being strict, it reports a key that isn't listed as unknown instead of dropping it, so a new
 * member of the descriptor must be added here first. For `screens` the union tries `ScreenSchema`
 * first and takes `ExtraScreenSchema` only if that fails. `coerceDescriptor` extends this schema
 * with its own versions of both screen lists.
 */
export const AppDescriptorSchema = z.strictObject({
  ...keys(text, '_id', 'createdAt', 'updatedAt', 'deployment', 'client'),
  deleted: flag,
  branding: BrandingSchema,
  theme: ThemeSchema,
  settings: SettingsSchema,
  menus: z.array(MenuEntrySchema),
  extramenus: z.optional(z.array(ExtraMenuSchema)),
  navigators: NavigatorsSchema,
  components: AppComponentsSchema,
  authentication: AuthenticationSchema,
  ota: z.array(z.unknown()),
  screens: z.array(z.union([ScreenSchema, ExtraScreenSchema])),
  extrascreens: z.optional(z.array(ExtraScreenSchema)),
  storage: z.optional(StorageSchema),
  players: z.optional(z.record(text, z.unknown())),
  player: maybeText,
  ...editingMetadata,
})

/** The descriptor in the operator's form. */
export type ReceivedDescriptor = Partial<Received<z.infer<typeof AppDescriptorSchema>>>
/**
 * `content` holds the elements that `toScreenElements` makes from the received entries, each with
 * its `kind` and `styling`. The hero and header lists keep the received form, in which the
 * element's name is the key.
 */
export type ScreenDescriptor = Omit<ReceivedScreen, 'content'> & { content?: readonly ScreenElement[] }
/** Empty before a descriptor has loaded. */
export type AppDescriptor = Omit<ReceivedDescriptor, 'screens' | 'extrascreens'> & {
  screens?: ScreenDescriptor[]
  extrascreens?: ScreenDescriptor[]
}
export type MenuEntry = Received<z.infer<typeof MenuEntrySchema>>
export type ThemeDescriptor = Received<z.infer<typeof ThemeSchema>>

// `AppDescriptorSchema` silently drops invalid entries of hero and content lists, so they are checked separately.
const maybeScreens = z.optional(
  z.array(
    z.object({
      hero: z.optional(z.array(ScreenHeroEntrySchema)),
      content: z.optional(
        z.array(z.union([ScreenContentEntrySchema, z.strictObject({ castoolavast: CastoolaVastSchema })])),
      ),
    }),
  ),
)
/**
 * Not strict, unlike `AppDescriptorSchema`: it ignores the members it doesn't name, which would
 * otherwise be reported as unknown a second time.
 */
const ScreenEntriesSchema = z.object({ screens: maybeScreens, extrascreens: maybeScreens })

/** Lists the mistakes in a descriptor, each with its path. */
export function descriptorFaults(descriptor: unknown): string[] {
  // Both schemas run even if the first one fails, so faults in screen entries appear together with
  // the others.
  const results = [AppDescriptorSchema, ScreenEntriesSchema].map(schema => z.safeParse(schema, descriptor))
  // The set removes duplicates, since both schemas object when, for example, `screens` isn't a
  // list. The faults of `AppDescriptorSchema` come first.
  return [...new Set(results.flatMap(result => (result.success ? [] : describeFaults(result.error))))]
}
