import { type ReactNode, useMemo, useState } from 'react'
import { DialogCountContext, useDialogCount, useIsCovered } from './page'

type Plain = string | number | boolean | undefined
type Props<Value> = { value: Value; children: (value: Value) => ReactNode }

/**
 * Hands a new `value` on once the page is in front and no dialog is open. What it builds anew, as a turned tablet does,
 * would take the dialog away with what was typed or chosen in it.
 */
export function DeferWhileDialogOpen<Value extends Plain>({ value, children }: Props<Value>) {
  const [holdsDialog, count] = useDialogCount()
  const [built, setBuilt] = useState(value)
  const waits = useIsCovered() || holdsDialog
  if (!waits && built !== value) setBuilt(value)
  // Opening a dialog draws nothing else anew.
  const content = useMemo(() => children(built), [children, built])
  return <DialogCountContext value={count}>{content}</DialogCountContext>
}
