// Short names for the field types in the schemas.
import * as z from 'zod/mini'

export const text = z.string()
export const number = z.number()
export const flag = z.boolean()
export const maybeText = z.optional(text)
export const maybeNumber = z.optional(number)
export const maybeFlag = z.optional(flag)
export const maybeAnything = z.optional(z.unknown())
export const maybeList = z.optional(z.array(z.unknown()))

/** Gives several keys the same schema: `z.strictObject({ ...keys(text, 'name', 'code'), ... })`. */
export function keys<const K extends string, S extends z.core.$ZodType>(schema: S, ...names: K[]): Record<K, S> {
  return Object.fromEntries(names.map(name => [name, schema])) as Record<K, S>
}
