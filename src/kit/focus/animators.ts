// Turns an element's focus animators into classes and CSS variables, with which the style sheet shows the focus.
import type { CSSProperties } from 'react'
import { getPerfConfig } from './performance'

const ANIMATION_TYPES = { BORDER: 'border', SCALE: 'scale', BACKGROUND: 'background', TEXT: 'text' } as const

export type FocusAnimator = {
  type: (typeof ANIMATION_TYPES)[keyof typeof ANIMATION_TYPES] | (string & {})
  scale?: number
  duration?: number
  scaleToLeft?: boolean
  scaleToRight?: boolean
  scaleToTop?: boolean
  scaleToBottom?: boolean
  borderWidth?: number
  borderColor?: string
  /** Without the focus, the element has its own border colour instead of a transparent border. */
  showBorderOnBlur?: boolean
  backgroundColor?: string
  /** Colour of the texts and icons inside. `onDark` and `onLight` are for those with a background of their own. */
  textColor?: string
  onDark?: string
  onLight?: string
  focus?: { borderColor?: string; backgroundColor?: string; duration?: number }
  /** A `scale` animator with this is used even if the performance tier forbids growing. */
  perfExempt?: boolean
}

export type Animators = FocusAnimator | readonly FocusAnimator[]

/** If the performance tier forbids growing, a border shows the focus instead, except with `perfExempt`. */
function resolveAnimatorsForPerf(
  animators: readonly FocusAnimator[],
  mode: 'scale' | 'border',
  color: string | undefined,
): readonly FocusAnimator[] {
  if (mode === 'scale') return animators
  const remaining = animators.filter(animator => animator.type !== 'scale' || animator.perfExempt)
  if (remaining.length === animators.length || remaining.some(animator => animator.type === 'border')) return remaining
  return [...remaining, { type: 'border', borderWidth: 2, borderColor: color ?? '#ffffff' }]
}

type Look = { className: string; style?: CSSProperties }

/**
 * The classes and inline styles with which the style sheet shows the focus. `own`: the element's style without the
 * focus.
 */
export function focusLook(animators: Animators | undefined, own: CSSProperties | undefined): Look {
  if (!animators) return { className: '' }
  const { focusAnimator, focusBorderColor } = getPerfConfig()
  const list = [animators].flat() as FocusAnimator[]
  return lookOf(resolveAnimatorsForPerf(list, focusAnimator, focusBorderColor), own)
}

function lookOf(animators: readonly FocusAnimator[], own: CSSProperties | undefined): Look {
  const classes: string[] = []
  const style: Record<string, string | number> = {}
  for (const animator of animators) {
    if (animator.type === 'scale' && (animator.scale ?? 1) !== 1) {
      classes.push('focus-grows')
      style['--focus-scale'] = animator.scale ?? 1
      style['--focus-duration'] = `${animator.duration ?? 200}ms`
      style.transformOrigin = `${edge(animator.scaleToLeft, 'right', animator.scaleToRight, 'left')} ${edge(
        animator.scaleToBottom,
        'top',
        animator.scaleToTop,
        'bottom',
      )}`
    } else if (animator.type === 'border') {
      classes.push('focus-bordered')
      style.borderWidth = animator.borderWidth ?? own?.borderWidth ?? 1
      style['--focus-border'] = animator.borderColor || animator.focus?.borderColor || 'transparent'
      style.borderColor = (animator.showBorderOnBlur && own?.borderColor) || 'transparent'
    } else if (animator.type === 'background') {
      const color = animator.backgroundColor || animator.focus?.backgroundColor
      if (!color) continue
      classes.push('focus-filled')
      style['--focus-background'] = color
    } else if (animator.type === 'text' && animator.textColor) {
      classes.push('focus-recolours')
      style['--focus-text'] = animator.textColor
      style['--focus-text-on-dark'] = animator.onDark ?? animator.textColor
      style['--focus-text-on-light'] = animator.onLight ?? animator.textColor
    }
  }
  return { className: classes.join(' '), style }
}

const edge = (first: boolean | undefined, one: string, second: boolean | undefined, other: string) =>
  first ? one : second ? other : 'center'
