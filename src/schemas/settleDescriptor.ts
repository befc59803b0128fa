// The door that a descriptor comes in by: afterwards its lists, records and texts are what its shape says.
import * as z from 'zod/mini'
import { type AppDescriptor, AppDescriptorSchema } from './descriptor'
import { contentShapes, heroShapes } from './descriptor/entries'
import { HeaderSchema } from './descriptor/header'
import { CastoolaVastSchema } from './descriptor/player'
import { ExtraScreenSchema } from './descriptor/screens'
import { settle } from './settle'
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
const anywhere = { ...heroShapes, ...contentShapes, ...bars, castoolavast: CastoolaVastSchema }

// The shapes of a screen's own lists leave out an entry with any fault. Here every entry stays.
const screens = z.array(
  z.extend(ExtraScreenSchema, {
    // Messages are the same in headers, whose shape leaves their translations open.
    header: entries({ ...headerShapes, messages: contentShapes.messages }, { type }),
    hero: entries({ ...anywhere, ...heroShapes }),
    content: entries(anywhere),
  }),
)

const shape = z.extend(AppDescriptorSchema, { screens, extrascreens: screens })

export const settleDescriptor = (descriptor: object) => settle(shape, descriptor) as AppDescriptor
