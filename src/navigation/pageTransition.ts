// How a page comes to the front. It is there at once, for keys and fingers alike: only its picture moves.
import { isPhone, isTablet, isTV } from '../app/device/platform'
import { getPerfFlags } from '../app/performance/performanceFlags'
import { isMenuRoute, isPlayerRoute } from '../app/routes/routeNames'

export type Transition = 'fade' | 'slide' | 'return' | 'none'

type Change = { from: string; to: string; isReturn: boolean }
type Device = { isTV: boolean; isHeld: boolean }

export function transitionOf({ from, to, isReturn }: Change, device: Device): Transition {
  // The way back undoes the way there.
  const upper = isReturn ? from : to
  if (isPlayerRoute(upper) || (device.isTV && !isMenuRoute(upper))) return 'fade'
  if (!device.isHeld) return 'none'
  return isReturn ? 'return' : 'slide'
}

const TRANSITION_MS = 250

// A closed page is gone at once, so on the way back it is the page beneath that moves.
const FIRST_FRAMES = {
  fade: { opacity: 0 },
  slide: { transform: 'translateX(100%)' },
  return: { transform: 'translateX(-25%)', opacity: 0.4 },
}

/** `beneath` stays in sight until it is hidden by the page. Gives what ends the transition early. */
export function playTransition(change: Change, page: Element, beneath: Element | undefined): (() => void) | undefined {
  const transition = transitionOf(change, { isTV: isTV(), isHeld: isPhone() || isTablet() })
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
