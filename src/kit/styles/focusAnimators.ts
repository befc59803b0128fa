// Builds the animators that show an element's focus, from its focus style.
import { FOCUS_SCALE } from '../../base/app/constants'
import type { FocusAnimator } from '../focus/animators'
import { legibleColorOn } from './contrast'
import { type FocusStateStyle, focusBorder, focusedTextColor } from './focusStyles'
import { memoized } from './memoized'

/** A `ThemeFocusStyle`, or the focus style that a control defines itself. */
export type AnimatorOptions = {
  type?: string
  focus?: FocusStateStyle
  borderColor?: string
  borderWidth?: number
  backgroundColor?: string
  duration?: number
  /** The largest scale that a focused element may grow to. */
  maxScale?: number
}

/** A focused element grows downwards with `isFirstRow`, else upwards with `isLastRow`, else from its centre. */
export type RowEdgeFlags = { isFirstRow?: boolean; isLastRow?: boolean }

type AnimatorRequest = RowEdgeFlags & {
  options: AnimatorOptions | undefined
  forbidScaleAnimation?: boolean
  /** The element's background without the focus. */
  background?: string
}

const verticalScaleAnchors = (isFirstRow = false, isLastRow = false) => ({
  scaleToBottom: isFirstRow,
  scaleToTop: isLastRow && !isFirstRow,
})

export const focusScale = ({ focus, maxScale = FOCUS_SCALE }: AnimatorOptions): number =>
  focus?.scale === 1 ? 1 : Math.min(FOCUS_SCALE, maxScale)

/** The result is memoized, which lets React skip work. */
export function buildAnimator(request: AnimatorRequest): readonly FocusAnimator[] | undefined {
  const { options, isFirstRow, isLastRow, forbidScaleAnimation = false, background } = request
  return options && animatorsFor(options, isFirstRow, isLastRow, forbidScaleAnimation, background)
}

const animatorsFor = memoized(
  (
    options: AnimatorOptions,
    isFirstRow: boolean | undefined,
    isLastRow: boolean | undefined,
    forbidScaleAnimation: boolean,
    ownBackground: string | undefined,
  ): readonly FocusAnimator[] => {
    const focus = options.focus ?? {}
    const anchors = verticalScaleAnchors(isFirstRow, isLastRow)
    const scale = { type: 'scale', scale: focusScale(options), ...anchors }
    const border = (borderColor?: string, borderWidth?: number) => ({ type: 'border', borderColor, borderWidth })
    const background = { type: 'background', backgroundColor: options.backgroundColor ?? focus.backgroundColor }
    const ownColor = options.borderColor ?? focus.borderColor
    const ownWidth = options.borderWidth || focus.borderWidth || 1
    const text = textAnimators(options, ownBackground)

    switch (options.type) {
      case 'scale':
        if (forbidScaleAnimation) return [{ type: 'border', ...focusBorder() }, ...text]
        return [{ ...scale, duration: options.duration }, ...text]
      case 'scale_with_border':
        if (forbidScaleAnimation)
          return [{ type: 'border', ...focusBorder(focus.borderWidth, focus.borderColor) }, ...text]
        return [{ ...scale, duration: focus.duration }, border(focus.borderColor, focus.borderWidth), ...text]
      case 'border':
        return [border(ownColor, ownWidth), ...text]
      case 'background':
        return [background, ...text]
      case 'background_with_border':
        return [background, border(ownColor, ownWidth), ...text]
      default:
        return text
    }
  },
)

function textAnimators(options: AnimatorOptions, ownBackground: string | undefined): FocusAnimator[] {
  const chosen = options.focus?.textColor
  if (!chosen) return []
  const textColor = focusedTextColor(options, ownBackground)
  const [onDark, onLight] = ['#000000', '#ffffff'].map(background => legibleColorOn(background, chosen, 'chosen'))
  return [{ type: 'text', textColor, onDark, onLight }]
}
