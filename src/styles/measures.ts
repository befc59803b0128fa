// Turns measures that operators' systems have stored as texts into numbers.

/** A stored record whose measures are numbers, and in which nothing is null. */
export type NumericMeasures<T> = {
  [K in keyof T]: true extends T[K] ? boolean | undefined : 0 extends T[K] ? number | undefined : T[K]
}

const isMeasure = (key: string) => /(radius|width|margin|duration|scale)$/i.test(key)

const known = new WeakMap<object, object>()

/** The same record gives the same result. */
export function parseMeasures<T extends object>(record: T): NumericMeasures<T> {
  let result = known.get(record)
  if (!result) {
    result = Object.fromEntries(Object.entries(record).map(([key, value]) => [key, settled(key, value)]))
    known.set(record, result)
  }
  return result as NumericMeasures<T>
}

function settled(key: string, value: unknown): unknown {
  if (typeof value !== 'string' || !isMeasure(key)) return value ?? undefined
  return value.trim() === '' || Number.isNaN(Number(value)) ? undefined : Number(value)
}
