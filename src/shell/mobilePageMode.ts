// Makes a browser page on a phone or tablet behave like an application: no bouncing, and the layout stays upright (phone) or
// lengthwise (tablet) when the device is turned.

import { detectWebFormFactor, readWebFormFactorSignals } from '../app/device/webFormFactor'
import { TABLET_ADAPTIVE_ENABLED } from '../app/layout/sizes'
import { deviceStore } from '../app/stores/deviceStore'
import { uiStore } from '../app/stores/uiStore'
import { setFocusOnMouseOver } from '../focus/moving/pointer'
import { deviceInfo } from '../host/device'

export function enterMobilePageModeIfMobile(): void {
  const formFactor = detectWebFormFactor(readWebFormFactorSignals(deviceStore.getState().deviceOs))
  if (formFactor !== 'desktop') enterMobilePageMode(formFactor)
}

function enterMobilePageMode(formFactor: 'phone' | 'tablet'): void {
  deviceStore.setState(formFactor === 'tablet' ? { isPwaTablet: true } : { isPwa: true })
  // Room for the home bar of the system.
  if (deviceStore.getState().deviceOs === 'iOS' || deviceInfo.platformText().includes('Mac')) {
    uiStore.setState({ pwaBottomPadding: 10 })
  }
  setFocusOnMouseOver(false)
  // Read by the hosting page.
  Object.assign(window, { disableResizeReload: true })

  // An on-screen keyboard shifts the page, and the shift stays when it closes.
  document.addEventListener('focusout', () => setTimeout(scrollToTop, 50))

  const turnsByItself = formFactor === 'tablet' && TABLET_ADAPTIVE_ENABLED
  if (!turnsByItself) {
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

const rotationRule = (turnedOrientation: 'landscape' | 'portrait') => `
@media (hover: none) and (pointer: coarse) and (orientation: ${turnedOrientation}) {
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
  /* Chromium alone goes by the window's axes, and wants a turned list to scroll across, or it doesn't at all. */
  @supports (-webkit-tap-highlight-color: red) and (not (-webkit-touch-callout: none)) {
    html:not([data-turns-with-device]) {
      --pan-x: pan-y;
      --pan-y: pan-x;
      --contains-x: auto contain;
      --across: auto;
      --snaps: none;
    }
    /* It also rests at no cell of a turned list. So the reels aren't turned, but each of them is. */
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
/* Without what the browser's own bars cover. */
@supports (width: 100dvh) {
  :root { --window-height: 100dvh; }
}`
