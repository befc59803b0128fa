/*
 * Shows a row inside a lazy boundary and chooses its fallback: a focusable loader, the given
 * placeholder or an empty focusable area.
 */
import type { ReactNode } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { LazyBoundary } from '../../../base/app/lazyCode/lazyComponent'
import { FocusableLoader, useIsLoaderFocused } from '../../../kit/components/FocusableLoader'
import { FocusPressable } from '../../../kit/focus/FocusPressable'

type Props = {
  focusKey?: string
  takesFirstFocus?: boolean
  placeholder?: ReactNode
  children: ReactNode
}

/** A row whose code may still be loading. */
export function LazyRow({ focusKey, takesFirstFocus, placeholder: givenPlaceholder, children }: Props) {
  // The hook comes first because `&&` would otherwise skip it in some renders. No second loader is
  // requested while one has the focus.
  const needsLoader = !useIsLoaderFocused() && takesFirstFocus && isTV()
  // The area carries the row's focus key, so the key exists before the row does.
  const placeholder =
    givenPlaceholder ??
    (focusKey && <FocusPressable focusOptions={{ focusKey, isPlaceholder: true }} style={{ height: s(150) }} />)
  return <LazyBoundary fallback={needsLoader ? <FocusableLoader /> : placeholder}>{children}</LazyBoundary>
}
