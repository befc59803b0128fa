// Makes a browser page on a phone or tablet behave like an app: it doesn't bounce when scrolled, and phones keep the
// portrait layout when they are rotated.

import { detectWebFormFactor, readWebFormFactorSignals } from '../base/app/device/webFormFactor'
import { TABLET_ADAPTIVE_ENABLED } from '../base/app/layout/sizes'
import { deviceStore } from '../base/app/stores/deviceStore'
import { uiStore } from '../base/app/stores/uiStore'
import { deviceInfo } from '../base/host/device'
import { setFocusOnMouseOver } from '../kit/focus/moving/pointer'

export function enterMobilePageModeIfMobile(): void {
  const formFactor = detectWebFormFactor(readWebFormFactorSignals(deviceStore.getState().deviceOs))
  if (formFactor !== 'desktop') enterMobilePageMode(formFactor)
}

function enterMobilePageMode(formFactor: 'phone' | 'tablet'): void {
  deviceStore.setState(formFactor === 'tablet' ? { isPwaTablet: true } : { isPwa: true })
  // Space for the system's home indicator.
  if (deviceStore.getState().deviceOs === 'iOS' || deviceInfo.platformText().includes('Mac')) {
    uiStore.setState({ pwaBottomPadding: 10 })
  }
  setFocusOnMouseOver(false)
  // A page that hosts the application reads this flag, and then doesn't reload when it is resized.
  Object.assign(window, { disableResizeReload: true })

  // An on-screen keyboard scrolls the page, which doesn't scroll back when the keyboard closes.
  document.addEventListener('focusout', () => setTimeout(scrollToTop, 50))

  const followsOrientation = formFactor === 'tablet' && TABLET_ADAPTIVE_ENABLED
  if (!followsOrientation) {
    const style = document.createElement('style')
    style.id = 'dynamic-root-style'
    style.textContent = rotationRule(formFactor === 'phone' ? 'landscape' : 'portrait')
    document.head.append(style)
  }

  const root = document.getElementById('root')
  if (root) root.style.overflow = 'hidden'
  Object.assign(document.documentElement.style, { position: 'fixed', overscrollBehaviorY: 'none' })
}

function scrollToTop() {
  document.body.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
}

const rotationRule = (rotatedOrientation: 'landscape' | 'portrait') => `
@media (hover: none) and (pointer: coarse) and (orientation: ${rotatedOrientation}) {
  html:not([data-turns-with-device]) #root {
    position: absolute;
    top: 0;
    left: calc(-1 * var(--window-height, 100vh));
    width: var(--window-height, 100vh);
    height: 100vw;
    transform: rotate(-90deg);
    transform-origin: right top;
    z-index: 9999;
  }
  /* In Chromium, touches scroll along the window's axes, so lists in the rotated page need the opposite directions. */
  @supports (-webkit-tap-highlight-color: red) and (not (-webkit-touch-callout: none)) {
    html:not([data-turns-with-device]) {
      --pan-x: pan-y;
      --pan-y: pan-x;
      --contains-x: auto contain;
      --across: auto;
      --snaps: none;
    }
    /* Scroll snapping doesn't work in a rotated list either. So the list of reels isn't rotated, but each reel is. */
    html .reels-pager {
      width: 100vw;
      height: var(--window-height, 100vh);
      overflow: scroll hidden;
      scroll-snap-type: x mandatory;
      transform: rotate(90deg) translateY(-100%);
      transform-origin: left top;
    }
    html .reels-cell {
      top: 0;
      left: calc(var(--place) * 100%);
      width: var(--window-height, 100vh);
      height: 100vw;
      transform: rotate(-90deg) translateX(-100%);
      transform-origin: left top;
    }
  }
}
/* The visible height, without the browser's bars. */
@supports (width: 100dvh) {
  :root { --window-height: 100dvh; }
}`
