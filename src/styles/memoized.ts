import { s } from '../app/layout/sizes'

type Branch<Result> = {
  byRecord?: WeakMap<object, Branch<Result>>
  byValue?: Map<unknown, Branch<Result>>
  scale?: number
  result?: Result
}

/**
 * Makes one result for each combination of arguments, and a new one when the scale of the layout changes. Every tile asks
 * for its styles each time it is drawn, and whoever gets the identical record again skips work.
 */
export function memoized<Args extends unknown[], Result>(make: (...args: Args) => Result) {
  const root: Branch<Result> = {}
  return (...args: Args): Result => {
    let place = root
    for (const arg of args) {
      const isRecord = typeof arg === 'object' && arg !== null
      if (isRecord) place.byRecord ??= new WeakMap()
      else place.byValue ??= new Map()
      const known = (isRecord ? place.byRecord : place.byValue) as Map<unknown, Branch<Result>>
      let next = known.get(arg)
      if (!next) {
        next = {}
        known.set(arg, next)
      }
      place = next
    }
    const scale = s(1)
    if (place.scale !== scale) {
      place.result = make(...args)
      place.scale = scale
    }
    return place.result as Result
  }
}
