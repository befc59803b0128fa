import { type Context, createContext, type ReactNode, useContext, useRef, useState } from 'react'

/**
 * A context whose value a covered page can freeze, so that its components don't re-render until the page is in front.
 * Each provider creates its own React context: with a shared one, a change would also re-render components inside a
 * nearer provider whose value is the same, and React would skip their effects.
 */
export type FreezableContext<Value> = Context<Context<Value>>

export const createFreezableContext = <Value,>(initial: Value): FreezableContext<Value> =>
  createContext(createContext(initial))

export const useFreezableContext = <Value,>(of: FreezableContext<Value>): Value => useContext(useContext(of))

type Props<Value> = { of: FreezableContext<Value>; children?: ReactNode }

export function FreezableProvider<Value>({ of: NearestContext, value, children }: Props<Value> & { value: Value }) {
  const [OwnContext] = useState(() => createContext(value))
  return (
    <NearestContext value={OwnContext}>
      <OwnContext value={value}>{children}</OwnContext>
    </NearestContext>
  )
}

export function Freeze<Value>({ of, isFrozen, children }: Props<Value> & { isFrozen: boolean }) {
  const newest = useFreezableContext(of)
  const last = useRef(newest)
  if (!isFrozen) last.current = newest
  return (
    <FreezableProvider of={of} value={last.current}>
      {children}
    </FreezableProvider>
  )
}
