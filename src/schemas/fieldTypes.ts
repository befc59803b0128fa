// Short names for the kinds of values that record shapes are made of.
import * as z from 'zod/mini'

export const text = z.string()
export const number = z.number()
export const flag = z.boolean()
export const maybeText = z.optional(text)
export const maybeNumber = z.optional(number)
export const maybeFlag = z.optional(flag)
export const maybeAnything = z.optional(z.unknown())
export const maybeList = z.optional(z.array(z.unknown()))

/** Several keys of one kind: `z.strictObject({ ...keys(text, 'name', 'code'), ... })`. */
export function keys<const K extends string, S extends z.core.$ZodType>(shape: S, ...names: K[]): Record<K, S> {
  return Object.fromEntries(names.map(name => [name, shape])) as Record<K, S>
}
