import { useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { spokenLabel } from '../../base/app/testId'
import { type Animators, focusLook } from './animators'
import { type NextFocusProps, nextFocusByDirection } from './containers'
import { addTarget, removeTarget, requestFocus } from './focus'
import './focus.css'
import { addPressOnlyTarget } from './moving/pointer'
import type { FindNextFocus, Target } from './nodes'
import { dataAttributes, type ElementProps, useLayoutEvents, type ViewProps } from './primitives'
import { toCss } from './style'

export type FocusOptions = NextFocusProps & {
  focusKey?: string
  /** A `focusable` element requests the focus each time this turns true. */
  hasPreferredFocus?: boolean
  /** The element stands in for others, for example while they load. */
  isPlaceholder?: boolean
  /**
   * For a control that an accidental press mustn't trigger, such as one that pays or deletes. It ignores OK right after
   * the focus has moved to it without an arrow key, and the second tap of a double tap.
   */
  guarded?: boolean
  findNextFocus?: FindNextFocus
  animator?: Animators
}

export type FocusPressableProps = Omit<ElementProps, 'onClick'> & {
  ref?: ViewProps['ref']
  focusable?: boolean
  focusOptions?: FocusOptions
  disabled?: boolean
  accessibilityLabel?: string
  disableFocusOnMouseOver?: boolean
  /** The parent element shows the focus too. */
  outline?: boolean
  onPress?: () => void
  onLongPress?: () => void
  onFocus?: () => void
  onBlur?: () => void
}

export function FocusPressable(props: FocusPressableProps) {
  const { ref, focusable = true, focusOptions, disabled, accessibilityLabel, outline, children, ...others } = props
  const { onPress, onLongPress, onFocus, onBlur, disableFocusOnMouseOver, ...rest } = others
  const { testID, dataSet, style, className, onLayout, ...view } = rest
  const element = useRef<HTMLDivElement>(null)
  const attach = useLayoutEvents(element, onLayout)
  const targetRef = useRef<Target>(undefined)
  targetRef.current ??= { kind: 'target', next: {} } as unknown as Target
  const target = targetRef.current
  const focusKey = focusOptions?.focusKey
  const isPreferred = focusOptions?.hasPreferredFocus === true

  useImperativeHandle(ref, () => element.current as HTMLDivElement)
  useLayoutEffect(() => {
    target.next = focusOptions ? nextFocusByDirection(focusOptions) : {}
    target.disabled = disabled
    target.isPlaceholder = focusOptions?.isPlaceholder
    target.guarded = focusOptions?.guarded
    target.findNextFocus = focusOptions?.findNextFocus
    target.outline = outline ? element.current?.parentElement : undefined
    target.onPress = onPress
    target.onLongPress = onLongPress
    target.onFocus = onFocus
    target.onBlur = onBlur
  })
  useLayoutEffect(() => {
    if (!element.current) return
    target.element = element.current
    if (!focusable) return addPressOnlyTarget(target)
    target.focusKey = focusKey
    addTarget(target)
    return () => removeTarget(target)
  }, [target, focusKey, focusable])
  // An element that becomes `focusable` later doesn't request the focus then.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => {
    if (isPreferred && focusable) requestFocus(target)
  }, [isPreferred])

  const css = toCss(style)
  const look = focusLook(focusOptions?.animator, css)
  return (
    <div
      role={onPress ? 'button' : 'group'}
      {...view}
      {...(dataSet && dataAttributes(dataSet))}
      ref={attach}
      tabIndex={-1}
      data-testid={testID}
      data-focus-key={focusKey}
      data-keeps-focus={disableFocusOnMouseOver ? '' : undefined}
      aria-label={spokenLabel(accessibilityLabel, testID) ?? view['aria-label']}
      aria-disabled={disabled || undefined}
      className={`view pressable ${onPress && !disabled ? 'presses ' : ''}${look.className} ${className ?? ''}`}
      style={look.style ? { ...css, ...look.style } : css}
    >
      {children}
    </div>
  )
}
