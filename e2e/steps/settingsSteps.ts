import type { Key, Remote } from './remote'

/** Chooses an entry of the settings, which have just opened with the focus on "About". */
export async function chooseSetting(remote: Remote, entry: string, direction: Key): Promise<void> {
  await remote.expectFocus('menuitem-About')
  for (let step = 0; step < 12 && (await remote.focused()) !== entry; step++) await remote.press(direction)
  await remote.expectFocus(entry)
  await remote.press('select')
}
