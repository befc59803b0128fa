// Makes lists, records, texts and flags of a value what its shape says, so that readers need not test them: a number in
// the place of a text becomes that text, "true" becomes a flag, anything else of the wrong kind is left out, and so is an
// emptied field for a number. Other numbers stay as received, and so do unlisted keys.
//
// A whole catalogue passes through here: each shape is looked at once, and what needs no change isn't copied.
import * as z from 'zod/mini'
import { asFlag, asText, isPlainObject, type PlainObject } from './values'

type Shape = z.core.$ZodType
/** Gives `undefined` for what is left out. */
type Coercer = (value: unknown) => unknown

export const coerce = (shape: Shape, value: unknown): unknown => coercerOf(shape)(value) ?? value

const coercers = new WeakMap<Shape, Coercer>()

function coercerOf(shape: Shape): Coercer {
  const known = coercers.get(shape)
  if (known) return known
  const settler = makeCoercer(shape)
  coercers.set(shape, settler)
  return settler
}

function makeCoercer(shape: Shape): Coercer {
  const { def } = (shape as z.core.$ZodTypes)._zod
  switch (def.type) {
    case 'string':
    case 'enum':
      return asText
    case 'literal':
      return def.values.every(word => typeof word === 'string') ? asText : value => value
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
      // Older forms are brought up to date first.
      const { def: first } = (def.in as z.core.$ZodTypes)._zod
      if (first.type !== 'transform') return coercerOf(def.in)
      const inner = coercerOf(def.out)
      return value => inner(first.transform(value, { value, issues: [] }))
    }
    default:
      return value => value
  }
}

// Nothing could name a member whose id is no text or number, so it is left out.
function memberCoercer(shape: Shape): Coercer {
  const settler = coercerOf(shape)
  const { def } = (shape as z.core.$ZodTypes)._zod
  if (def.type !== 'object' || def.shape._id?._zod.def.type !== 'string') return settler
  return value =>
    isPlainObject(value) && '_id' in value && asText(value._id) === undefined ? undefined : settler(value)
}

function coerceList(list: unknown[], member: Coercer) {
  const isSettled = list.every(value => value !== undefined && member(value) === value)
  return isSettled ? list : list.map(member).filter(value => value !== undefined)
}

function coerceRecord(record: PlainObject, memberOf: (key: string) => Coercer | undefined) {
  let settled = record
  for (const key of Object.keys(record)) {
    const before = record[key]
    const member = memberOf(key)
    const after = member ? member(before) : before
    if (after === before) continue
    if (settled === record) settled = { ...record }
    if (after === undefined) delete settled[key]
    else settled[key] = after
  }
  return settled
}

function coerceUnion(options: readonly Shape[], value: unknown) {
  const optionFor = (candidate: unknown) => options.find(option => z.safeParse(option, candidate).success)
  const option = optionFor(value)
  // It may still have an older form.
  if (option) return coercerOf(option)(value) ?? value
  const candidates = options.map(option => coercerOf(option)(value)).filter(candidate => candidate !== undefined)
  if (candidates.length === 0) return undefined
  // When it fits none, each puts right the members that it lists.
  return candidates.find(optionFor) ?? options.reduce((settled, one) => coercerOf(one)(settled) ?? settled, value)
}
