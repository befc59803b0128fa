// How an element shows its focus. Everything follows a mark on the element through the style sheet: nothing is redrawn
// when the focus moves.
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
  /** At rest the element's own border colour shows instead of a transparent border. */
  showBorderOnBlur?: boolean
  backgroundColor?: string
  /** Of texts and icons inside. */
  textColor?: string
  focus?: { borderColor?: string; backgroundColor?: string; duration?: number }
  /** Stays as it is on a slow device. */
  perfExempt?: boolean
}

export type Animators = FocusAnimator | readonly FocusAnimator[]

/** On a slow device a border in the given colour takes the place of growing. */
function resolveAnimatorsForPerf(
  animators: readonly FocusAnimator[],
  mode: 'scale' | 'border',
  color: string | undefined,
): readonly FocusAnimator[] {
  if (mode === 'scale') return animators
  const kept = animators.filter(animator => animator.type !== 'scale' || animator.perfExempt)
  if (kept.length === animators.length || kept.some(animator => animator.type === 'border')) return kept
  return [...kept, { type: 'border', borderWidth: 2, borderColor: color ?? '#ffffff' }]
}

type Look = { className: string; style?: CSSProperties }

/** The classes and variables that make the style sheet show the focus; `own` is the element's style at rest. */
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
    }
  }
  return { className: classes.join(' '), style }
}

const edge = (first: boolean | undefined, one: string, second: boolean | undefined, other: string) =>
  first ? one : second ? other : 'center'
