import { type Context, createContext, type ReactNode, useContext, useRef, useState } from 'react'

/**
 * A context that a covered page can hold back, so that nothing is drawn in it until it is in front. Each provider has a
 * React context of its own: React draws the users of a changed one also behind a nearer provider, whose value stays, and
 * then leaves out their effects.
 */
export type FreezableContext<Value> = Context<Context<Value>>

export const createFreezableContext = <Value,>(initial: Value): FreezableContext<Value> =>
  createContext(createContext(initial))

export const useFreezableContext = <Value,>(of: FreezableContext<Value>): Value => useContext(useContext(of))

type Props<Value> = { of: FreezableContext<Value>; children?: ReactNode }

export function FreezableProvider<Value>({ of: Nearest, value, children }: Props<Value> & { value: Value }) {
  const [Own] = useState(() => createContext(value))
  return (
    <Nearest value={Own}>
      <Own value={value}>{children}</Own>
    </Nearest>
  )
}

export function Freeze<Value>({ of, isHeld, children }: Props<Value> & { isHeld: boolean }) {
  const newest = useFreezableContext(of)
  const last = useRef(newest)
  if (!isHeld) last.current = newest
  return (
    <FreezableProvider of={of} value={last.current}>
      {children}
    </FreezableProvider>
  )
}
