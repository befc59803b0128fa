// The views, texts and inputs that pages are made of, rendered directly as DOM elements.
import type { CSSProperties, HTMLAttributes, ReactNode, Ref } from 'react'
import { useLayoutEffect, useRef } from 'react'
import { isPhone, isTablet } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { observeLayout } from './layoutEvents'
import { cancelPress } from './moving/remote'
import './primitives.css'
import { type Style, type StyleRecord, toCss } from './style'

export type { Style, StyleRecord }

export type Layout = { x: number; y: number; width: number; height: number }
export type LayoutEvent = { nativeEvent: { layout: Layout } }

type Handlers = Pick<
  HTMLAttributes<HTMLElement>,
  | 'onClick'
  | 'onContextMenu'
  | 'onMouseEnter'
  | 'onMouseLeave'
  | 'onMouseMove'
  | 'onKeyDown'
  | 'onPointerDown'
  | 'onPointerMove'
  | 'onPointerUp'
  | 'onPointerCancel'
  | 'onTouchStart'
  | 'onTouchMove'
  | 'onTouchEnd'
  | 'onTouchCancel'
  | 'onScroll'
  | 'onWheel'
  | 'onTransitionEnd'
  | 'onAnimationEnd'
>

type Accessibility = Pick<
  HTMLAttributes<HTMLElement>,
  | 'role'
  | 'tabIndex'
  | 'title'
  | 'aria-label'
  | 'aria-labelledby'
  | 'aria-description'
  | 'aria-hidden'
  | 'aria-disabled'
  | 'aria-checked'
  | 'aria-pressed'
  | 'aria-selected'
  | 'aria-current'
  | 'aria-expanded'
  | 'aria-live'
  | 'aria-modal'
  | 'aria-valuenow'
  | 'aria-valuemin'
  | 'aria-valuemax'
  | 'aria-valuetext'
>

export type ElementProps = Handlers &
  Accessibility & {
    id?: string
    testID?: string
    className?: string
    style?: Style
    children?: ReactNode
    /** Becomes `data-` attributes. */
    dataSet?: Record<string, string | number | undefined>
    onLayout?: (event: LayoutEvent) => void
  }

export type ViewProps = ElementProps & {
  ref?: Ref<HTMLDivElement>
  pointerEvents?: 'auto' | 'none' | 'box-none'
}

export type TextProps = ElementProps & {
  ref?: Ref<HTMLDivElement>
  numberOfLines?: number
}

type TextInputProps = ElementProps & {
  ref?: Ref<HTMLInputElement & HTMLTextAreaElement>
  value?: string
  placeholder?: string
  placeholderTextColor?: string
  secureTextEntry?: boolean
  editable?: boolean
  autoCapitalize?: string
  autoComplete?: string
  autoCorrect?: string
  spellCheck?: boolean
  inputMode?: HTMLAttributes<HTMLElement>['inputMode']
  maxLength?: number
  onChangeText?: (text: string) => void
  onSubmitEditing?: () => void
  onFocus?: () => void
  onBlur?: () => void
}

export const StyleSheet = {
  create: <const T extends Record<string, StyleRecord>>(styles: T): T => styles,
  absoluteFill: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } satisfies StyleRecord,
  flatten: toCss,
}

export function dataAttributes(dataSet: ElementProps['dataSet']): Record<string, string | number | undefined> {
  const attributes: Record<string, string | number | undefined> = {}
  for (const name in dataSet) attributes[`data-${name}`] = dataSet[name]
  return attributes
}

const joined = (...names: (string | false | undefined)[]) => names.filter(Boolean).join(' ')

export function View(props: ViewProps) {
  const { testID, dataSet, style, className, pointerEvents, onLayout, ref, ...rest } = props
  const element = useLayoutEvents(ref, onLayout)
  const css = toCss(style)
  return (
    <div
      {...rest}
      {...(dataSet && dataAttributes(dataSet))}
      ref={element}
      data-testid={testID}
      className={
        className || pointerEvents === 'box-none'
          ? joined('view', className, pointerEvents === 'box-none' && 'touch-through')
          : 'view'
      }
      style={pointerEvents === 'none' ? { ...css, pointerEvents: 'none' } : css}
    />
  )
}

export function Text(props: TextProps) {
  const { testID, dataSet, style, className, numberOfLines, onLayout, ref, ...rest } = props
  const element = useLayoutEvents(ref, onLayout)
  const css = toCss(style)
  const clamped = numberOfLines !== undefined && numberOfLines > 1
  return (
    <div
      {...rest}
      {...(dataSet && dataAttributes(dataSet))}
      ref={element}
      data-testid={testID}
      className={joined('text', numberOfLines === 1 && 'text-one-line', clamped && 'text-clamped', className)}
      style={clamped ? { ...css, WebkitLineClamp: numberOfLines } : css}
    />
  )
}

/** In pixels. Safari on iPhones zooms in on a field with a smaller text, and doesn't zoom out again. */
const MIN_FIELD_FONT_SIZE = 16

export function TextInput(props: TextInputProps) {
  const { testID, dataSet, style, className, onLayout, ref, editable, secureTextEntry, ...others } = props
  const { onChangeText, onSubmitEditing, placeholderTextColor, ...rest } = others
  const element = useLayoutEvents(ref, onLayout)
  const ownCss = toCss(style)
  const css = isPhone() ? { ...ownCss, fontSize: Math.max(MIN_FIELD_FONT_SIZE, Number(ownCss?.fontSize) || 0) } : ownCss
  const field = {
    ...rest,
    ...dataAttributes(dataSet),
    ref: element,
    'data-testid': testID,
    className: joined('text-input', className),
    readOnly: editable === false,
    style: { ...css, '--text-color': css?.color, '--placeholder-color': placeholderTextColor } as CSSProperties,
    onChange: (event: { target: { value: string } }) => onChangeText?.(event.target.value),
  }
  return (
    <input
      {...field}
      type={secureTextEntry ? 'password' : 'text'}
      onKeyDown={event => {
        // 229: the key belongs to a word that is still being composed, as in Japanese.
        if (event.key !== 'Enter' || event.keyCode === 229 || event.repeat) return
        // Cancels the press, because the release of the key would press the field and give it the cursor again.
        cancelPress()
        if (isPhone() || isTablet()) event.currentTarget.blur()
        onSubmitEditing?.()
      }}
    />
  )
}

type ActivityIndicatorProps = {
  color?: string
  /** In CSS pixels. */
  size?: number
  testID?: string
  style?: Style
}

export function ActivityIndicator({ color = '#999999', size = s(36), testID, style }: ActivityIndicatorProps) {
  return (
    <div
      className="view"
      data-testid={testID}
      role="progressbar"
      aria-label="…"
      style={{ alignItems: 'center', justifyContent: 'center', ...toCss(style) }}
    >
      <svg className="activity-indicator" width={size} height={size} viewBox="0 0 32 32" aria-hidden="true">
        <circle cx="16" cy="16" r="14" fill="none" stroke={color} strokeWidth="4" opacity="0.2" />
        <path d="M16 2a14 14 0 0 1 14 14" fill="none" stroke={color} strokeWidth="4" strokeLinecap="round" />
      </svg>
    </div>
  )
}

/** Calls `onLayout` with the element's layout. The element has to get the returned ref. */
export function useLayoutEvents<T extends HTMLElement>(
  ref: Ref<T> | undefined,
  onLayout: ElementProps['onLayout'],
): Ref<T> | undefined {
  const elementRef = useRef<T>(null)
  const givenRef = useRef(ref)
  givenRef.current = ref
  const latest = useRef(onLayout)
  latest.current = onLayout
  const wanted = onLayout !== undefined
  useLayoutEffect(() => {
    const element = elementRef.current
    if (!wanted || !element) return
    return observeLayout(element, layout => latest.current?.({ nativeEvent: { layout } }))
  }, [wanted])
  const attach = useRef((element: T | null) => {
    elementRef.current = element
    setRef(givenRef.current, element)
  })
  return wanted ? attach.current : ref
}

function setRef<T>(ref: Ref<T> | undefined, value: T | null): void {
  if (typeof ref === 'function') ref(value)
  else if (ref) ref.current = value
}
