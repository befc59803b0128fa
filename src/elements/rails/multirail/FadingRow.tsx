import type { ReactNode } from 'react'
import { FADED_OUT_OPACITY, RAIL_FADE_DURATION_MS } from '../../../base/app/constants'
import type { Store } from '../../../base/app/stores/createStore'
import { View } from '../../../kit/focus/primitives'

type Props = { index: number; focusedRow: Store<{ index: number }>; children: ReactNode }

/** Fades out a rail above the focused one. */
export function FadingRow({ index, focusedRow: useFocusedRow, children }: Props) {
  const isAbove = useFocusedRow(focused => index < focused.index)
  return (
    <View style={{ opacity: isAbove ? FADED_OUT_OPACITY : 1, transition: `opacity ${RAIL_FADE_DURATION_MS}ms` }}>
      {children}
    </View>
  )
}
