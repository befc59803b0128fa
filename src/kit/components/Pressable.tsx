// A `FocusPressable` with a focus style.
import { useLayoutEffect, useRef } from 'react'
import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import { FocusPressable, type FocusPressableProps } from '../focus/FocusPressable'
import { toCss } from '../focus/style'
import { type AnimatorOptions, buildAnimator, type RowEdgeFlags } from '../styles/focusAnimators'

/** Lets an element take the first focus of a page. */
export type FirstFocusToken = { value: boolean; consume: () => void }

export type PressableProps = FocusPressableProps &
  RowEdgeFlags & {
    /** The focus style, for example from `useFocusStyles`. */
    animatorOptions?: AnimatorOptions
    forbidScaleAnimation?: boolean
    hasPreferredFocus?: boolean | FirstFocusToken
  }

export function Pressable(props: PressableProps) {
  const { animatorOptions, isFirstRow, isLastRow, forbidScaleAnimation, ...others } = props
  const { hasPreferredFocus, focusOptions, testID = 'pressable', ...rest } = others
  const animator = buildAnimator({
    options: animatorOptions,
    isFirstRow,
    isLastRow,
    forbidScaleAnimation: forbidScaleAnimation || getPerfFlags().focusAnimator === 'border',
    background: toCss(rest.style)?.backgroundColor,
  })
  const isPreferred = useFocusToken(hasPreferredFocus)
  return (
    <FocusPressable
      {...rest}
      testID={`${testID}_pressable_element`}
      focusOptions={{ hasPreferredFocus: isPreferred, animator, ...focusOptions }}
    />
  )
}

function useFocusToken(preferred: boolean | FirstFocusToken | undefined): boolean | undefined {
  const token = typeof preferred === 'object' ? preferred : undefined
  const consumed = useRef<FirstFocusToken>(undefined)
  useLayoutEffect(() => {
    if (!token?.value || consumed.current === token) return
    consumed.current = token
    token.consume()
  }, [token])
  return token ? token.value : (preferred as boolean | undefined)
}
