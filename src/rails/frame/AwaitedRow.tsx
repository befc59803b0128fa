import { type ReactNode, Suspense } from 'react'
import { s } from '../../app/layout/sizes'
import { FocusPressable } from '../../focus/FocusPressable'

/** A row whose code is still on its way keeps its place and its name, so that the arrows don't pass it over. */
export function AwaitedRow({ focusKey, children }: { focusKey: string | undefined; children: ReactNode }) {
  const place = focusKey && <FocusPressable focusOptions={{ focusKey }} style={{ height: s(150) }} />
  return <Suspense fallback={place}>{children}</Suspense>
}
