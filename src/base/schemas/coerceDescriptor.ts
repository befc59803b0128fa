// Corrects the types of the values in the operator's descriptor.
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { type AppDescriptor, AppDescriptorSchema, type ReceivedDescriptor } from './descriptor'
import { toScreenElements } from './descriptor/elements'
import { contentElementSchemas, heroElementSchemas } from './descriptor/entries'
import { GridElementSchema } from './descriptor/grids'
import { HeaderSchema } from './descriptor/header'
import { HeroElementSchema } from './descriptor/hero'
import { CastoolaVastSchema } from './descriptor/player'
import { ContentItemDescriptorSchema } from './descriptor/rail'
import { ExtraScreenSchema } from './descriptor/screens'
import { keys, text } from './fieldTypes'
import { isPlainObject } from './values'

type Schemas = Record<string, z.core.$ZodType>

// Replaces a value that isn't a record with null, instead of removing its key.
const element = (schema: z.core.$ZodType) =>
  z.pipe(
    z.transform((value: unknown): unknown => (isPlainObject(value) ? value : null)),
    z.nullable(schema),
  )

const entries = (elements: Schemas, others?: Schemas) =>
  z.array(
    z.object({
      ...Object.fromEntries(Object.entries(elements).map(([key, schema]) => [key, element(schema)])),
      ...others,
    }),
  )

const { type, ...headerSchemas } = HeaderSchema.shape
// These elements have the same members in headers and in a screen's content.
const { torlix, otas, dvrprogress, logotime, logowide, searchbars, filterbars } = headerSchemas
const bars = { torlix, otas, dvrprogress, logotime, logowide, searchbars, filterbars }

// The `content` of heroes and grids is corrected like that of a rail, because it may have the same members.
const { content } = ContentItemDescriptorSchema.shape
const { innerType: override } = HeroElementSchema.shape.override.def
const hero = z.extend(HeroElementSchema, {
  content,
  // An entry that isn't a record hides the hero from its age group, so it must not be removed.
  override: z.extend(override, { content_age_ratings: z.record(text, element(content)) }),
})
const heroes = keys(hero, 'sliders', 'sleeks', 'singles')
const grid = z.extend(GridElementSchema, { content })
const grids = {
  ...keys(grid, 'rectangle_grids', 'square_grids', 'widescreen_grids'),
  ...keys(grid, 'player_grids', 'long_grids', 'interactive_card_grids'),
}

const allElements = {
  ...heroElementSchemas,
  ...contentElementSchemas,
  ...bars,
  castoolavast: CastoolaVastSchema,
  ...heroes,
  ...grids,
}

// Used instead of `ScreenSchema`, with which `coerce` wouldn't correct the entries of `hero` and `content`.
const screens = z.array(
  z.extend(ExtraScreenSchema, {
    // Messages have the same form in headers, but the header's schema doesn't describe their translations.
    header: entries({ ...headerSchemas, messages: contentElementSchemas.messages }, { type }),
    hero: entries({ ...allElements, ...heroElementSchemas, ...heroes }),
    content: entries(allElements),
  }),
)

const schema = z.extend(AppDescriptorSchema, { screens, extrascreens: screens })

const withElements = (received: ReceivedDescriptor['screens']) =>
  received?.map(screen => ({ ...screen, content: screen.content && toScreenElements(screen.content) }))

/** The descriptor may already have been corrected. */
export function coerceDescriptor(descriptor: object): AppDescriptor {
  const received = coerce(schema, descriptor) as ReceivedDescriptor
  const { screens, extrascreens } = received
  return { ...received, screens: withElements(screens), extrascreens: withElements(extrascreens) }
}
