import { type Context, createContext, type ReactNode, useContext, useRef, useState } from 'react'

/**
 * A context that a covered page can hold back, so that nothing is drawn in it until it is in front. Each provider has a
 * React context of its own: React draws the users of a changed one also behind a nearer provider, whose value stays, and
 * then leaves out their effects.
 */
export type HeldContext<Value> = Context<Context<Value>>

export const createHeldContext = <Value,>(initial: Value): HeldContext<Value> => createContext(createContext(initial))

export const useHeldContext = <Value,>(of: HeldContext<Value>): Value => useContext(useContext(of))

type Props<Value> = { of: HeldContext<Value>; children?: ReactNode }

export function Provide<Value>({ of: Nearest, value, children }: Props<Value> & { value: Value }) {
  const [Own] = useState(() => createContext(value))
  return (
    <Nearest value={Own}>
      <Own value={value}>{children}</Own>
    </Nearest>
  )
}

export function Hold<Value>({ of, isHeld, children }: Props<Value> & { isHeld: boolean }) {
  const newest = useHeldContext(of)
  const last = useRef(newest)
  if (!isHeld) last.current = newest
  return (
    <Provide of={of} value={last.current}>
      {children}
    </Provide>
  )
}
