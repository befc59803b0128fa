import { defineConfig } from '@playwright/test'
import { television } from './e2e/devices'
import { findChromium } from './tools/chromium.mjs'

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
    launchOptions: { executablePath: findChromium() },
  },
})
