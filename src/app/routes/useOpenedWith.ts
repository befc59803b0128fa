import { useEffect, useState } from 'react'
import { useRoute } from './page'
import type { Route } from './routeTree'

/** A resized window and a turned tablet build a page anew, when the navigation state may name another title. */
const kept = new WeakMap<Route, Map<string, unknown>>()

/**
 * What the page was opened with. It keeps that, whatever plays meanwhile, until it sets something else itself. `name`
 * tells one such thing of a page from another.
 */
export function useOpenedWith<Value>(read: () => Value, name = '') {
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
