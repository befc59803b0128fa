import { defineConfig } from '@playwright/test'
import { television } from './e2e/steps/devices'
import { findChromium } from './tools/chromium.mjs'

/**
 * The first two are hidden pages that Chromium opens with each window, for a quarter of a journey's time. The others are
 * what Playwright switches off by itself: this replaces its list.
 */
const DISABLED_FEATURES = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsUpgrades',
  'HttpsFirstBalancedModeAutoEnable',
  'LensOverlay',
  'MediaRouter',
  'PaintHolding',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'OptimizationHints',
  'NetworkTimeServiceQuerying',
  'AimEnabled',
  'PreconnectToSearch',
]

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/build',
  fullyParallel: true,
  workers: '75%',
  forbidOnly: Boolean(process.env.CI),
  // A machine that builds may be busy; some journeys look at single frames.
  retries: process.env.CI ? 2 : 0,
  timeout: 60_000,
  globalTimeout: 60 * 60_000,
  expect: { timeout: 10_000 },
  use: {
    ...television,
    // Its requests pass by `page.route`. The journeys without a connection allow it.
    serviceWorkers: 'block',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      // Sound needs a press first, as in a browser with windows.
      args: [`--disable-features=${DISABLED_FEATURES}`, '--autoplay-policy=document-user-activation-required'],
    },
  },
})
