// Corrects the lists, records, texts and flags of a value to the types of its schema. Numbers may stay texts.
//
// A whole catalogue passes through here, so this code has to be fast.
import * as z from 'zod/mini'
import { asFlag, asText, isPlainObject, type PlainObject } from './values'

type Schema = z.core.$ZodType
/** Returns `undefined` for a value that must be left out. */
type Coercer = (value: unknown) => unknown

export const coerce = (schema: Schema, value: unknown): unknown => coercerOf(schema)(value) ?? value

const coercers = new WeakMap<Schema, Coercer>()

function coercerOf(schema: Schema): Coercer {
  const cached = coercers.get(schema)
  if (cached) return cached
  const coercer = makeCoercer(schema)
  coercers.set(schema, coercer)
  return coercer
}

function makeCoercer(schema: Schema): Coercer {
  const { def } = (schema as z.core.$ZodTypes)._zod
  switch (def.type) {
    case 'string':
    case 'enum':
      return asText
    case 'literal':
      return def.values.every(option => typeof option === 'string') ? asText : value => value
    case 'boolean':
      return asFlag
    case 'number':
      return value => ((typeof value === 'object' && value !== null) || value === '' ? undefined : value)
    case 'array': {
      const member = memberCoercer(def.element)
      return value => (Array.isArray(value) ? coerceList(value, member) : undefined)
    }
    case 'object': {
      const members = new Map(Object.entries(def.shape).map(([key, member]) => [key, coercerOf(member)]))
      return value => (isPlainObject(value) ? coerceRecord(value, key => members.get(key)) : undefined)
    }
    case 'record': {
      const member = coercerOf(def.valueType)
      return value => (isPlainObject(value) ? coerceRecord(value, () => member) : undefined)
    }
    case 'union':
      return value => coerceUnion(def.options, value)
    case 'nullable': {
      const inner = coercerOf(def.innerType)
      return value => (value === null ? null : inner(value))
    }
    case 'optional':
    case 'default':
      return coercerOf(def.innerType)
    case 'pipe': {
      // A transform runs first, because `def.out` describes its result.
      const { def: first } = (def.in as z.core.$ZodTypes)._zod
      if (first.type !== 'transform') return coercerOf(def.in)
      const inner = coercerOf(def.out)
      return value => inner(first.transform(value, { value, issues: [] }))
    }
    default:
      return value => value
  }
}

// If the schema requires an `_id`, members with one that is neither a text nor a number are left out.
function memberCoercer(schema: Schema): Coercer {
  const coercer = coercerOf(schema)
  const { def } = (schema as z.core.$ZodTypes)._zod
  if (def.type !== 'object' || def.shape._id?._zod.def.type !== 'string') return coercer
  return value =>
    isPlainObject(value) && '_id' in value && asText(value._id) === undefined ? undefined : coercer(value)
}

function coerceList(list: unknown[], member: Coercer) {
  const isUnchanged = list.every(value => value !== undefined && member(value) === value)
  return isUnchanged ? list : list.map(member).filter(value => value !== undefined)
}

function coerceRecord(record: PlainObject, memberOf: (key: string) => Coercer | undefined) {
  let coerced = record
  for (const key of Object.keys(record)) {
    const before = record[key]
    const member = memberOf(key)
    const after = member ? member(before) : before
    if (after === before) continue
    if (coerced === record) coerced = { ...record }
    if (after === undefined) delete coerced[key]
    else coerced[key] = after
  }
  return coerced
}

function coerceUnion(options: readonly Schema[], value: unknown) {
  const optionFor = (candidate: unknown) => options.find(option => z.safeParse(option, candidate).success)
  const option = optionFor(value)
  // A valid value may still have an older form, which the coercer converts.
  if (option) return coercerOf(option)(value) ?? value
  const candidates = options.map(option => coercerOf(option)(value)).filter(candidate => candidate !== undefined)
  if (candidates.length === 0) return undefined
  // If no option matches, each option corrects the members that it describes.
  return candidates.find(optionFor) ?? options.reduce((coerced, one) => coercerOf(one)(coerced) ?? coerced, value)
}
