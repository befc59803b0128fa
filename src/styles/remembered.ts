import { s } from '../app/sizes'

type Branch<Result> = {
  byRecord: WeakMap<object, Branch<Result>>
  byValue: Map<unknown, Branch<Result>>
  scale?: number
  result?: Result
}

const branch = <Result>(): Branch<Result> => ({ byRecord: new WeakMap(), byValue: new Map() })

/**
 * Makes one result for each combination of arguments, and a new one when the scale of the layout changes. Every tile asks
 * for its styles each time it is drawn, and whoever gets the identical record again skips work.
 */
export function remembered<Args extends unknown[], Result>(make: (...args: Args) => Result) {
  const root = branch<Result>()
  return (...args: Args): Result => {
    let place = root
    for (const arg of args) {
      const known = typeof arg === 'object' && arg !== null ? place.byRecord : place.byValue
      let next = known.get(arg as object)
      if (!next) {
        next = branch()
        known.set(arg as object, next)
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
