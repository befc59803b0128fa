// Validates records from outside, and doesn't throw for an invalid one.
//
// Kinds of record schemas: `z.strictObject` (an unknown key is a fault), `z.looseObject` (unknown keys are kept),
// `z.object` (unknown keys are removed from the parsed copy).
import * as z from 'zod/mini'

type Schema = z.core.$ZodType

/**
 * The type of a record from outside, which may be invalid: every key but a required `_id` or `_contentType` may be
 * missing, an enum may be any text, numbers may have arrived as text, and numbers and flags as null.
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

/** Logs for developers what is wrong with a value. */
export function validateAndLog(schema: Schema, value: unknown, label: string): void {
  const { error } = z.safeParse(schema, value)
  if (error && import.meta.env.DEV) console.debug(`${label}: ${describeFaults(error).join('; ')}`)
}

/** The descriptions contain no free text of the record, because that may be a secret. */
export function describeFaults(error: Pick<z.core.$ZodError, 'issues'>, parent: PropertyKey[] = []): string[] {
  return error.issues.flatMap(issue => {
    const path = [...parent, ...issue.path]
    const dotPath = z.core.toDotPath(path)
    switch (issue.code) {
      case 'invalid_union':
        return issue.errors.length > 0
          ? describeFaults({ issues: closest(issue.errors) }, path)
          : `${dotPath} matches no alternative`
      case 'unrecognized_keys':
        return issue.keys.map(key => `${z.core.toDotPath([...path, key])} is unknown`)
      case 'invalid_type':
        return `${dotPath} is not of type ${issue.expected}`
      case 'invalid_value':
        return `${dotPath} is not one of ${JSON.stringify(issue.values)}`
      default:
        return `${dotPath} ${issue.message}`
    }
  })
}

// The alternative of a union that the value was most likely meant to match: one of the same type, with the fewest
// faults.
function closest(alternatives: z.core.$ZodIssue[][]) {
  const isOtherKind = (issues: z.core.$ZodIssue[]) =>
    issues.some(issue => issue.code === 'invalid_type' && issue.path.length === 0)
  const distance = (issues: z.core.$ZodIssue[]) => (isOtherKind(issues) ? Number.POSITIVE_INFINITY : issues.length)
  return alternatives.reduce((best, issues) => (distance(issues) < distance(best) ? issues : best))
}
