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

/** Waiting for an answer to the key before it is released would make a long press of it on a busy machine. */
async function pressShortly({ keyboard }: Page, key: string): Promise<void> {
  // Playwright would send this one after its release.
  if (key === KEYS.back) await keyboard.press(key)
  else await Promise.all([keyboard.down(key), keyboard.up(key)])
}

/** A television's remote control, and where it has led to. */
export type Remote = ReturnType<typeof remoteFor>

export function remoteFor(page: Page) {
  const focused = () =>
    page.evaluate(() => document.querySelector('[data-focus-key][data-focused]')?.getAttribute('data-focus-key'))

  return {
    async press(...keys: Key[]) {
      for (const key of keys) await pressShortly(page, KEYS[key])
    },

    /** Repeats like a held key does, at 20 presses a second. */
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

    /** A held key by the number of its repeats, for a way that must be gone whole on a busy machine too. */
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
