// Checks and conversions for values from outside.

export type PlainObject = Record<string, unknown>

export const isPlainObject = (value: unknown): value is PlainObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Empty if the value isn't a list. */
export const recordsOf = (list: unknown): PlainObject[] => (Array.isArray(list) ? list.filter(isPlainObject) : [])

/** Also converts numbers, because operators' systems write some texts, such as "2019", as numbers. */
export const asText = (value: unknown) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined

const FLAGS = new Map<unknown, boolean | null>([
  [true, true],
  ['true', true],
  [1, true],
  ['1', true],
  [false, false],
  ['false', false],
  [0, false],
  ['0', false],
  [null, null],
])

/** Also converts texts such as "true", because operators' systems write some flags as texts. */
export const asFlag = (value: unknown) => FLAGS.get(value)

/** If the newer key exists already, its value stays. */
export function withRenamedKeys(value: unknown, newNames: Record<string, string>): unknown {
  if (!isPlainObject(value)) return value
  const renamed = { ...value }
  for (const [older, newer] of Object.entries(newNames)) {
    if (!Object.hasOwn(renamed, older)) continue
    if (!Object.hasOwn(renamed, newer)) renamed[newer] = renamed[older]
    delete renamed[older]
  }
  return renamed
}
