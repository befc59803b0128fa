// Transitions between pages, during which the new page already handles keys and touches.
import { isPhone, isTablet, isTV } from '../../base/app/device/platform'
import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import { isMenuRoute, isPlayerRoute } from '../../base/app/routes/routeNames'

export type Transition = 'fade' | 'slide' | 'return' | 'none'

type Change = { from: string; to: string; isReturn: boolean }
type Device = { isTV: boolean; isHandheld: boolean }

export function transitionOf({ from, to, isReturn }: Change, device: Device): Transition {
  // The upper of the two pages determines the transition, whether it opens or closes.
  const pageAbove = isReturn ? from : to
  if (isPlayerRoute(pageAbove) || (device.isTV && !isMenuRoute(pageAbove))) return 'fade'
  if (!device.isHandheld) return 'none'
  return isReturn ? 'return' : 'slide'
}

const TRANSITION_MS = 250

// A closed page unmounts at once, so the page below it is animated.
const FIRST_FRAMES = {
  fade: { opacity: 0 },
  slide: { transform: 'translateX(100%)' },
  return: { transform: 'translateX(-25%)', opacity: 0.4 },
}

/** Animates the page in front, while the page `beneath` stays visible. */
export function playTransition(change: Change, page: Element, beneath: Element | undefined): (() => void) | undefined {
  const transition = transitionOf(change, { isTV: isTV(), isHandheld: isPhone() || isTablet() })
  if (transition === 'none' || !getPerfFlags().pageTransitions) return undefined
  const animation = page.animate([FIRST_FRAMES[transition], { opacity: 1, transform: 'none' }], {
    duration: TRANSITION_MS,
    easing: 'cubic-bezier(0.2, 0.7, 0.3, 1)',
  })
  beneath?.setAttribute('data-beneath', '')
  const end = () => {
    beneath?.removeAttribute('data-beneath')
    animation.cancel()
  }
  animation.onfinish = end
  return end
}
