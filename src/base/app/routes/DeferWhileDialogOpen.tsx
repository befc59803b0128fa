import { type ReactNode, useMemo, useState } from 'react'
import { DialogCounterContext, useDialogCounter, useIsCovered } from './page'

type Primitive = string | number | boolean | undefined
type Props<Value> = { value: Value; children: (value: Value) => ReactNode }

/**
 * Holds back a new `value` while the page is covered or has an open dialog, because a child that remounts for it loses
 * its state.
 */
export function DeferWhileDialogOpen<Value extends Primitive>({ value, children }: Props<Value>) {
  const [isDialogOpen, count] = useDialogCounter()
  const [appliedValue, setAppliedValue] = useState(value)
  const isDeferred = useIsCovered() || isDialogOpen
  if (!isDeferred && appliedValue !== value) setAppliedValue(value)
  // Memoised, because opening a dialog must not re-render the page.
  const content = useMemo(() => children(appliedValue), [children, appliedValue])
  return <DialogCounterContext value={count}>{content}</DialogCounterContext>
}
