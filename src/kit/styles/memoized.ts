import { s } from '../../base/app/layout/sizes'

type Branch<Result> = {
  byRecord?: WeakMap<object, Branch<Result>>
  byValue?: Map<unknown, Branch<Result>>
  scale?: number
  result?: Result
}

/** Caches one result for each combination of arguments, until the scale of the layout changes. */
export function memoized<Args extends unknown[], Result>(compute: (...args: Args) => Result) {
  const root: Branch<Result> = {}
  return (...args: Args): Result => {
    let branch = root
    for (const arg of args) {
      const isRecord = typeof arg === 'object' && arg !== null
      if (isRecord) branch.byRecord ??= new WeakMap()
      else branch.byValue ??= new Map()
      const branches = (isRecord ? branch.byRecord : branch.byValue) as Map<unknown, Branch<Result>>
      let next = branches.get(arg)
      if (!next) {
        next = {}
        branches.set(arg, next)
      }
      branch = next
    }
    const scale = s(1)
    if (branch.scale !== scale) {
      branch.result = compute(...args)
      branch.scale = scale
    }
    return branch.result as Result
  }
}
