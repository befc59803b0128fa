import { defineConfig } from '@playwright/test'
import { television } from './e2e/steps/devices'
import { findChromium } from './tools/chromium.mjs'

/**
 * The first two are hidden pages that Chromium opens with each window, which slows down the tests. The others are
 * Playwright's defaults, which this list replaces.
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
  // Some tests check single frames, and the machine may be busy. `npm test` lists those that needed a retry.
  retries: process.env.CI ? 2 : 1,
  timeout: 60_000,
  globalTimeout: 60 * 60_000,
  expect: { timeout: 10_000 },
  use: {
    ...television,
    // Requests of a service worker would bypass `page.route`.
    serviceWorkers: 'block',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      // With this policy, audio needs a press first.
      args: [`--disable-features=${DISABLED_FEATURES}`, '--autoplay-policy=document-user-activation-required'],
    },
  },
})
