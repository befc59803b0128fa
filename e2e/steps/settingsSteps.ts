import type { Key, Remote } from './remote'

/** From "About", which has the first focus when the settings open. */
export async function chooseSetting(remote: Remote, entry: string, way: Key): Promise<void> {
  await remote.expectFocus('menuitem-About')
  for (let step = 0; step < 12 && (await remote.focused()) !== entry; step++) await remote.press(way)
  await remote.expectFocus(entry)
  await remote.press('select')
}
