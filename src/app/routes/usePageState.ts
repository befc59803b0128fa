import { useEffect, useState } from 'react'
import { useRoute } from './page'
import type { Route } from './routeTree'

/**
 * Where upright and lengthwise are different components, a turned tablet builds them anew, as a hero that comes late does
 * with its page. The navigation state may name another title by then.
 */
const kept = new WeakMap<Route, Map<string, unknown>>()

/**
 * What the page was opened with. It keeps that, whatever plays meanwhile, until it sets something else itself. `name`
 * tells one such thing of a page from another.
 */
export function usePageState<Value>(read: () => Value, name = '') {
  const route = useRoute()
  const state = useState(() => {
    const known = route && kept.get(route)
    return known?.has(name) ? (known.get(name) as Value) : read()
  })
  const [value] = state
  useEffect(() => {
    if (route) kept.set(route, (kept.get(route) ?? new Map()).set(name, value))
  }, [route, name, value])
  return state
}
