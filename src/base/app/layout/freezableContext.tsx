import { type Context, createContext, type ReactNode, useContext, useRef, useState } from 'react'

/**
 * Each provider creates its own React context, because a change of a shared one may also re-render components inside a
 * nearer provider.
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
