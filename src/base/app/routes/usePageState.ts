import { useEffect, useState } from 'react'
import { useRoute } from './page'
import type { Route } from './routeTree'

/** The states of open pages, which outlast a remount. */
const savedStates = new WeakMap<Route, Map<string, unknown>>()

/** `useState` that keeps its value when the page remounts; `name` distinguishes several states of one page. */
export function usePageState<Value>(read: () => Value, name = '') {
  const route = useRoute()
  const state = useState(() => {
    const saved = route && savedStates.get(route)
    return saved?.has(name) ? (saved.get(name) as Value) : read()
  })
  const [value] = state
  useEffect(() => {
    if (route) savedStates.set(route, (savedStates.get(route) ?? new Map()).set(name, value))
  }, [route, name, value])
  return state
}
