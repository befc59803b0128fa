import type { ReactNode } from 'react'
import { isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { LazyBoundary } from '../../app/lazyCode/lazyComponent'
import { FocusableLoader, useIsLoaderFocused } from '../../components/FocusableLoader'
import { FocusPressable } from '../../focus/FocusPressable'

type Props = {
  focusKey?: string
  takesFirstFocus?: boolean
  /** What stands there meanwhile, instead of an empty place. */
  place?: ReactNode
  children: ReactNode
}

/**
 * A row whose code is still on its way keeps its place and its name, so that the arrows don't pass it over. The first
 * focus of a television's page waits for it, instead of falling into the menu.
 */
export function LazyRow({ focusKey, takesFirstFocus, place: given, children }: Props) {
  const needsLoader = !useIsLoaderFocused() && takesFirstFocus && isTV()
  const place =
    given ??
    (focusKey && <FocusPressable focusOptions={{ focusKey, isPlaceholder: true }} style={{ height: s(150) }} />)
  return <LazyBoundary fallback={needsLoader ? <FocusableLoader /> : place}>{children}</LazyBoundary>
}
