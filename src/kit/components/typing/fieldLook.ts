import { s } from '../../../base/app/layout/sizes'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { focusLook } from '../../focus/animators'
import { buildAnimator } from '../../styles/focusAnimators'
import type { ThemeFocusStyle } from '../../styles/focusStyles'
import type { BoxStyle, InputStyle } from '../../styles/globalStyles'
import { memoized } from '../../styles/memoized'

/** The focus style gets the border width of the field, or else that of the field's button component. */
export function fieldLook(theme: ThemeFocusStyle, button: BoxStyle, input: InputStyle) {
  const box = {
    flexDirection: 'row',
    overflow: 'hidden',
    backgroundColor: input.background_color,
    borderColor: input.border_color,
    borderStyle: 'solid',
    borderWidth: s(input.border_width ?? 0),
    borderRadius: s(input.border_radius ?? 0),
  } as const
  const forbidScaleAnimation = getPerfFlags().focusAnimator === 'border'
  const request = { options: focusStyle(theme, button, input), forbidScaleAnimation, background: box.backgroundColor }
  const focus = focusLook(buildAnimator(request), box)
  return { className: focus.className, style: { ...box, ...focus.style } }
}

const focusStyle = memoized((theme: ThemeFocusStyle, button: BoxStyle, input: InputStyle) => ({
  ...theme,
  focus: { ...theme.focus, borderWidth: s(input.border_width ?? 0) || button.borderWidth },
}))
