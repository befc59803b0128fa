import { type ReactNode, useMemo, useState } from 'react'
import { DialogCountContext, useDialogCount, useIsCovered } from './page'

type Primitive = string | number | boolean | undefined
type Props<Value> = { value: Value; children: (value: Value) => ReactNode }

/**
 * Holds back a new `value` while the page is covered or has an open dialog, because a child that remounts for it loses
 * its state.
 */
export function DeferWhileDialogOpen<Value extends Primitive>({ value, children }: Props<Value>) {
  const [isDialogOpen, count] = useDialogCount()
  const [appliedValue, setAppliedValue] = useState(value)
  const isDeferred = useIsCovered() || isDialogOpen
  if (!isDeferred && appliedValue !== value) setAppliedValue(value)
  // Memoised, because opening a dialog must not re-render the page.
  const content = useMemo(() => children(appliedValue), [children, appliedValue])
  return <DialogCountContext value={count}>{content}</DialogCountContext>
}
