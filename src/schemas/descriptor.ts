// The operator's descriptor, the document that configures the whole application. Its shapes settle it on arrival
// (coerceDescriptor.ts), and tell its faults in development and in tests.
import * as z from 'zod/mini'
import { AuthenticationSchema } from './descriptor/authentication'
import { BrandingSchema } from './descriptor/branding'
import { AppComponentsSchema } from './descriptor/components'
import { ScreenContentEntrySchema, ScreenHeroEntrySchema } from './descriptor/entries'
import { ExtraMenuSchema, MenuEntrySchema } from './descriptor/menus'
import { NavigatorsSchema } from './descriptor/navigators'
import { CastoolaVastSchema } from './descriptor/player'
import { ExtraScreenSchema, ScreenSchema } from './descriptor/screens'
import { SettingsSchema } from './descriptor/settings'
import { StorageSchema } from './descriptor/storage'
import { ThemeSchema } from './descriptor/theme'
import { flag, keys, maybeAnything, maybeFlag, maybeNumber, maybeText, number, text } from './fieldTypes'
import { faults, type Received } from './parse'

const maybeNullText = z.nullish(text)

// What the editing system notes down for itself.
const bookkeeping = {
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
  ...bookkeeping,
})

/** Empty until one is loaded. */
export type AppDescriptor = Partial<Received<z.infer<typeof AppDescriptorSchema>>>
export type MenuEntry = Received<z.infer<typeof MenuEntrySchema>>
export type ThemeDescriptor = Received<z.infer<typeof ThemeSchema>>
export type { ScreenElementEntry } from './descriptor/entries'
export type { ScreenDescriptor } from './descriptor/screens'

// The entries of screens, which the descriptor's own shape drops without a word when they are broken.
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
const ScreenEntriesSchema = z.object({ screens: maybeScreens, extrascreens: maybeScreens })

/** Everything that is wrong with a descriptor, each fault with its path. */
export function descriptorFaults(descriptor: unknown): string[] {
  const results = [AppDescriptorSchema, ScreenEntriesSchema].map(shape => z.safeParse(shape, descriptor))
  return [...new Set(results.flatMap(result => (result.success ? [] : faults(result.error))))]
}
