// The door that a descriptor comes in by: afterwards its lists, records and texts are what its shape says.
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { type AppDescriptor, AppDescriptorSchema } from './descriptor'
import { contentShapes, heroShapes } from './descriptor/entries'
import { GridElementSchema } from './descriptor/grids'
import { HeaderSchema } from './descriptor/header'
import { HeroElementSchema } from './descriptor/hero'
import { CastoolaVastSchema } from './descriptor/player'
import { ContentItemDescriptorSchema } from './descriptor/rail'
import { ExtraScreenSchema } from './descriptor/screens'
import { keys, text } from './fieldTypes'
import { isPlainObject } from './values'

type Shapes = Record<string, z.core.$ZodType>

// The key alone names an element, so it stays even when its value is no record.
const element = (shape: z.core.$ZodType) =>
  z.pipe(
    z.transform((value: unknown): unknown => (isPlainObject(value) ? value : null)),
    z.nullable(shape),
  )

const entries = (elements: Shapes, others?: Shapes) =>
  z.array(
    z.object({
      ...Object.fromEntries(Object.entries(elements).map(([key, shape]) => [key, element(shape)])),
      ...others,
    }),
  )

const { type, ...headerShapes } = HeaderSchema.shape
// These have the members of their namesakes in headers.
const { torlix, otas, dvrprogress, logotime, logowide, searchbars, filterbars } = headerShapes
const bars = { torlix, otas, dvrprogress, logotime, logowide, searchbars, filterbars }

// Their tiles are pressed as those of a rail, so they may hold all that a rail's content does.
const { content } = ContentItemDescriptorSchema.shape
const { innerType: override } = HeroElementSchema.shape.override.def
const hero = z.extend(HeroElementSchema, {
  content,
  // An age group whose entry is no record sees no hero, so the entry stays.
  override: z.extend(override, { content_age_ratings: z.record(text, element(content)) }),
})
const heroes = keys(hero, 'sliders', 'sleeks', 'singles')
const grid = z.extend(GridElementSchema, { content })
const grids = {
  ...keys(grid, 'rectangle_grids', 'square_grids', 'widescreen_grids'),
  ...keys(grid, 'player_grids', 'long_grids', 'interactive_card_grids'),
}

const anywhere = { ...heroShapes, ...contentShapes, ...bars, castoolavast: CastoolaVastSchema, ...heroes, ...grids }

// The shapes of a screen's own lists leave out an entry with any fault. Here every entry stays.
const screens = z.array(
  z.extend(ExtraScreenSchema, {
    // Messages are the same in headers, whose shape leaves their translations open.
    header: entries({ ...headerShapes, messages: contentShapes.messages }, { type }),
    hero: entries({ ...anywhere, ...heroShapes, ...heroes }),
    content: entries(anywhere),
  }),
)

const shape = z.extend(AppDescriptorSchema, { screens, extrascreens: screens })

export const coerceDescriptor = (descriptor: object) => coerce(shape, descriptor) as AppDescriptor
