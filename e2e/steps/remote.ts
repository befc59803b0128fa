import { setTimeout as wait } from 'node:timers/promises'
import { expect, type Page } from '@playwright/test'

const KEYS = {
  up: 'ArrowUp',
  down: 'ArrowDown',
  left: 'ArrowLeft',
  right: 'ArrowRight',
  select: 'Enter',
  back: 'Escape',
  menu: 'ContextMenu',
}

export type Key = keyof typeof KEYS

const REPEATS_START_MS = 400
const REPEAT_MS = 50

/**
 * Sends the press and the release together. On a busy machine, waiting for the press to be handled could make it a long
 * press.
 */
async function pressShortly({ keyboard }: Page, key: string): Promise<void> {
  // Playwright would send Escape's press after its release.
  if (key === KEYS.back) await keyboard.press(key)
  else await Promise.all([keyboard.down(key), keyboard.up(key)])
}

/** Presses the keys of a television's remote control, and reads which element has the focus. */
export type Remote = ReturnType<typeof remoteFor>

export function remoteFor(page: Page) {
  const focused = () =>
    page.evaluate(() => document.querySelector('[data-focus-key][data-focused]')?.getAttribute('data-focus-key'))

  return {
    async press(...keys: Key[]) {
      for (const key of keys) await pressShortly(page, KEYS[key])
    },

    /** Holds a key for this time, with key repeats. */
    async hold(key: Key, ms: number) {
      await page.keyboard.down(KEYS[key])
      const end = Date.now() + ms
      await wait(Math.min(ms, REPEATS_START_MS))
      while (Date.now() < end) {
        await page.keyboard.down(KEYS[key])
        await wait(Math.min(REPEAT_MS, Math.max(0, end - Date.now())))
      }
      await page.keyboard.up(KEYS[key])
    },

    /** Holds a key for a number of repeats, so that a busy machine moves the focus equally far. */
    async repeat(key: Key, repeats: number) {
      for (let sent = 0; sent <= repeats; sent++) {
        await page.keyboard.down(KEYS[key])
        await wait(REPEAT_MS)
      }
      await page.keyboard.up(KEYS[key])
    },

    /** The `data-focus-key` of the focused element. */
    focused,

    expectFocus: (key: string) => expect.poll(focused, { message: 'the focused element' }).toBe(key),
  }
}
