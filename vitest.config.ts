import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'demo/**/*.test.ts', 'tools/*.test.ts'],
    // `npm test` runs other checks at the same time, which slows down the loading of modules.
    testTimeout: 30_000,
    retry: process.env.CI ? 1 : 0,
  },
})
