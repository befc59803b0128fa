import { type ReactNode, useMemo, useState } from 'react'
import { DialogCountContext, useDialogCount, useIsCovered } from './page'

type Primitive = string | number | boolean | undefined
type Props<Value> = { value: Value; children: (value: Value) => ReactNode }

/**
 * Passes a new `value` to its children once the page is in front and no dialog is open. A child that remounts for the
 * new value, as when a tablet is rotated, would otherwise close the dialog and lose the viewer's input.
 */
export function DeferWhileDialogOpen<Value extends Primitive>({ value, children }: Props<Value>) {
  const [isDialogOpen, count] = useDialogCount()
  const [appliedValue, setAppliedValue] = useState(value)
  const isDeferred = useIsCovered() || isDialogOpen
  if (!isDeferred && appliedValue !== value) setAppliedValue(value)
  // Memoised, so that opening a dialog doesn't re-render the page.
  const content = useMemo(() => children(appliedValue), [children, appliedValue])
  return <DialogCountContext value={count}>{content}</DialogCountContext>
}
