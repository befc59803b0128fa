// How records from outside are checked. A record that fails its shape is still used: nothing here throws or refuses.
//
// Kinds of records: `z.strictObject` (an unlisted key is a fault), `z.looseObject` (unlisted keys are kept),
// `z.object` (unlisted keys are left out of the parsed copy).
import * as z from 'zod/mini'
import { coerce } from './coerce'

type Shape = z.core.$ZodType

/**
 * A record as its readers must see it: every key but `_id` and `_contentType` may be missing, one of a set of words
 * may be any text, numbers may have arrived as text, and numbers and flags as null.
 */
export type Received<T> = unknown extends T
  ? unknown
  : T extends string
    ? string
    : T extends number
      ? number | string | null
      : T extends boolean
        ? boolean | null
        : T extends readonly (infer Member)[]
          ? Received<Member>[]
          : T extends object
            ? { [K in keyof T]?: K extends '_id' | '_contentType' ? T[K] : Received<T[K]> } & Identity<T>
            : T

type Identity<T> = (T extends { _id: string } ? { _id: string } : unknown) &
  (T extends { _contentType: infer Name } ? { _contentType: Name } : unknown)

type KeyOfAny<T> = T extends unknown ? keyof T : never

/** A union of records on which the keys of every member may be read without knowing which member it is. */
export type StrictUnion<T, All = T> = T extends unknown
  ? T & { [K in Exclude<KeyOfAny<All>, keyof T>]?: undefined }
  : never

/**
 * The parsed copy of a value that fits its shape. Otherwise the fallback, which callers set to the value itself, with
 * its lists, records, texts and flags put right (see `coerce`).
 */
export function parseWithLogging<S extends Shape, F>(shape: S, value: unknown, label: string, fallback: F) {
  const result = z.safeParse(shape, value)
  if (result.success) return result.data
  logFaults(label, result.error)
  return coerce(shape, fallback) as F
}

/** Tells a developer what is wrong with a value; changes nothing. */
export function validateAndLog(shape: Shape, value: unknown, label: string): void {
  const result = z.safeParse(shape, value)
  if (!result.success) logFaults(label, result.error)
}

function logFaults(label: string, error: z.core.$ZodError) {
  if (import.meta.env.DEV) console.debug(`${label}: ${faults(error).join('; ')}`)
}

/** One text for each fault, beginning with its path. Never holds a value, since records may carry secrets. */
export function faults(error: Pick<z.core.$ZodError, 'issues'>, parent: PropertyKey[] = []): string[] {
  return error.issues.flatMap(issue => {
    const path = [...parent, ...issue.path]
    const place = z.core.toDotPath(path)
    switch (issue.code) {
      case 'invalid_union':
        return issue.errors.length > 0
          ? faults({ issues: closest(issue.errors) }, path)
          : `${place} fits no alternative`
      case 'unrecognized_keys':
        return issue.keys.map(key => `${z.core.toDotPath([...path, key])} is unknown`)
      case 'invalid_type':
        return `${place} is no ${issue.expected}`
      case 'invalid_value':
        return `${place} is none of ${JSON.stringify(issue.values)}`
      default:
        return `${place} ${issue.message}`
    }
  })
}

// Of a union's alternatives, the one that the value was most likely meant for: of its kind, with the fewest faults.
function closest(alternatives: z.core.$ZodIssue[][]) {
  const isOtherKind = (issues: z.core.$ZodIssue[]) =>
    issues.some(issue => issue.code === 'invalid_type' && issue.path.length === 0)
  const distance = (issues: z.core.$ZodIssue[]) => (isOtherKind(issues) ? Number.POSITIVE_INFINITY : issues.length)
  return alternatives.reduce((best, issues) => (distance(issues) < distance(best) ? issues : best))
}
