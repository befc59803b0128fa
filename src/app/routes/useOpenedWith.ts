import { useEffect, useState } from 'react'
import { useRoute } from './page'
import type { Route } from './routeTree'

/** A resized window and a turned tablet build a page anew, when the navigation state may name another title. */
const kept = new WeakMap<Route, unknown>()

/** What the page was opened with. It keeps that, whatever plays meanwhile, until it sets something else itself. */
export function useOpenedWith<Value>(read: () => Value) {
  const route = useRoute()
  const state = useState(() => (route && kept.has(route) ? (kept.get(route) as Value) : read()))
  const [value] = state
  useEffect(() => {
    if (route) kept.set(route, value)
  }, [route, value])
  return state
}
