// The benchmarks print times, but don't fail because of them.
import { defineConfig } from '@playwright/test'
import { television } from '../e2e/steps/devices'
import { findChromium } from '../tools/chromium.mjs'

/**
 * One worker runs the benchmarks one after another, so that they don't compete for the processor.
 * The files are listed by name because they lack the usual test endings, so a new benchmark must
 * be added here to run.
 */
export default defineConfig({
  testDir: '.',
  testMatch: [
    'audio.ts',
    'guide.ts',
    'speed.ts',
    'firstFrame.ts',
    'memory.ts',
    'trailers.ts',
    'phone.ts',
    'grids.ts',
    'search.ts',
    'tiles.ts',
    'tiers.ts',
    'collections.ts',
    'feeds.ts',
    'downloads.ts',
    'reels.ts',
  ],
  globalSetup: '../e2e/build',
  workers: 1,
  timeout: 240_000,
  reporter: './figures.ts',
  use: { ...television, launchOptions: { executablePath: findChromium() } },
})
