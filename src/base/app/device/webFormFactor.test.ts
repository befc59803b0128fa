import { expect, test } from 'vitest'
import { detectWebFormFactor } from './webFormFactor'

const android = 'Mozilla/5.0 (Linux; Android 10; K)'

const desktop = {
  userAgent: 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/120.0',
  platform: 'Win32',
  maxTouchPoints: 0,
  coarsePrimaryPointer: false,
  baseOS: 'Windows',
  mdPhone: false,
  mdTablet: false,
  minDimensionPx: 1080,
}

test.each([
  ['a desktop computer', {}, 'desktop'],
  ['a laptop with a touch screen', { maxTouchPoints: 10 }, 'desktop'],
  ['a tablet whose browser claims to run on a Mac', { platform: 'MacIntel', maxTouchPoints: 5 }, 'tablet'],
  [
    'a phone with a high resolution',
    { userAgent: android, baseOS: 'Android', mdPhone: true, maxTouchPoints: 5, coarsePrimaryPointer: true },
    'phone',
  ],
  ['a tablet', { userAgent: android, baseOS: 'Android', mdTablet: true }, 'tablet'],
  ['a small unknown touch screen', { maxTouchPoints: 5, coarsePrimaryPointer: true, minDimensionPx: 700 }, 'phone'],
])('detects %s', (_, signals, formFactor) => {
  expect(detectWebFormFactor({ ...desktop, ...signals })).toBe(formFactor)
})
