// Makes a browser page on a phone or tablet behave like an app.

import { detectWebFormFactor, readWebFormFactorSignals } from '../base/app/device/webFormFactor'
import { deviceStore } from '../base/app/stores/deviceStore'
import { uiStore } from '../base/app/stores/uiStore'
import { deviceInfo } from '../base/host/device'
import { setFocusFollowsMouse } from '../kit/focus/moving/pointer'
import { keepPortraitLayout } from './turnedPages'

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
  setFocusFollowsMouse(false)
  // Tells a page that hosts the application not to reload when it is resized.
  Object.assign(window, { disableResizeReload: true })

  // Scrolls back after typing: Safari on iOS scrolls the page for its on-screen keyboard, and doesn't always scroll
  // back when the keyboard closes.
  document.addEventListener('focusout', () => setTimeout(scrollToTop, 50))

  if (formFactor === 'phone') keepPortraitLayout()

  const root = document.getElementById('root')
  if (root) root.style.overflow = 'hidden'
  Object.assign(document.documentElement.style, { position: 'fixed', overscrollBehaviorY: 'none' })
}

function scrollToTop() {
  document.body.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
}
