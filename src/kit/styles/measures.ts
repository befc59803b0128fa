// Converts a descriptor's measures, which may be texts, to numbers.

/** A stored record with numbers for its measures, and without null values. */
export type NumericMeasures<T> = {
  [K in keyof T]: true extends T[K] ? boolean | undefined : 0 extends T[K] ? number | undefined : T[K]
}

const isMeasure = (key: string) => /(radius|width|margin|duration|scale)$/i.test(key)

const cache = new WeakMap<object, object>()

/** Returns the identical result for the same record. */
export function parseMeasures<T extends object>(record: T): NumericMeasures<T> {
  let result = cache.get(record)
  if (!result) {
    result = Object.fromEntries(Object.entries(record).map(([key, value]) => [key, converted(key, value)]))
    cache.set(record, result)
  }
  return result as NumericMeasures<T>
}

function converted(key: string, value: unknown): unknown {
  if (typeof value !== 'string' || !isMeasure(key)) return value ?? undefined
  return value.trim() === '' || Number.isNaN(Number(value)) ? undefined : Number(value)
}
