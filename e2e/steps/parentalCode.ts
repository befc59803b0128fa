import type { Page } from '@playwright/test'
import { changeRecords } from './changeRecords'
import type { Key, Remote } from './remote'

const KEYPAD = ['1', '2', '3', '4', '5', '6', '7', '8', '9', 'back', '0', 'clear']

const steps = (count: number, forwards: Key, backwards: Key): Key[] =>
  Array(Math.abs(count)).fill(count > 0 ? forwards : backwards)

/** Presses keys of the code dialog's keypad, which has the focus. */
export async function pressOnKeypad(remote: Remote, keys: Iterable<string>): Promise<void> {
  for (const key of keys) {
    const from = KEYPAD.indexOf((await remote.focused())?.replace('pin-', '') ?? '')
    const to = KEYPAD.indexOf(key)
    await remote.press(...steps((to % 3) - (from % 3), 'right', 'left'))
    await remote.press(...steps(Math.floor(to / 3) - Math.floor(from / 3), 'down', 'up'))
    await remote.expectFocus(`pin-${key}`)
    await remote.press('select')
  }
}

/** Enters a code into the dialog that has just opened, and submits it. */
export async function enterCode(remote: Remote, code: string): Promise<void> {
  await remote.expectFocus('pin-1')
  await pressOnKeypad(remote, code)
  await submitCode(remote)
}

/** After the last digit the focus is on the submit button. */
export async function submitCode(remote: Remote): Promise<void> {
  await remote.expectFocus('parental-submit')
  await remote.press('select')
}

/** Makes this film ask for the parental code. */
export const lockFilm = (page: Page, id: string) =>
  changeRecords(page, /\/movies\/.*\.json/, (film: { _id?: string; parental?: object }) =>
    film._id === id ? { ...film, parental: { ...film.parental, enabled: true } } : film,
  )
