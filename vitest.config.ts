import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'demo/**/*.test.ts', 'tools/*.test.ts'],
    // `npm test` runs all checks at the same time, and then modules take seconds to load.
    testTimeout: 30_000,
    retry: process.env.CI ? 1 : 0,
  },
})
