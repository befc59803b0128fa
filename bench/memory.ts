// Measures the page's memory by Chromium's own counters, after a forced garbage collection.
import type { CDPSession, Page, Request } from '@playwright/test'
import { phone } from '../e2e/steps/devices'
import { expect, test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { expectPlaying, leavePlayer } from '../e2e/steps/playerSteps'
import { expectFocusOn, goToRail } from '../e2e/steps/railSteps'
import { swipeReels } from '../e2e/steps/reelSteps'
import type { Key } from '../e2e/steps/remote'
import { setHomeRails } from '../e2e/steps/setHomeRails'
import { printRow } from './figures'

/**
 * The sequence below has 20 letters, five for each direction, so every move is undone by an
 * opposite one.
 */
const KEYS: Record<string, Key> = { U: 'up', D: 'down', L: 'left', R: 'right' }
/** The focus ends where it began, so that the sequence can be repeated. */
const KEY_SEQUENCE = [...'DDRRRDDDRRLLUUULLLUU'].map(step => KEYS[step] as Key)

/** `data` is the heap without machine code, which grows as long as the engine optimises functions. */
async function measureMemory(page: Page): Promise<Record<string, number>> {
  // Gives work that is still running a second to finish, so that objects in use for a moment
  // aren't counted.
  await page.waitForTimeout(1000)
  const client = await page.context().newCDPSession(page)
  // Without this, garbage that happens not to be collected yet would look like growth.
  await client.send('HeapProfiler.collectGarbage')
  const { usedSize } = await client.send('Runtime.getHeapUsage')
  const { nodes, jsEventListeners } = await client.send('Memory.getDOMCounters')
  // Comes after the other figures have been read, so that taking the snapshot can't change them.
  const data = await heapData(client)
  await client.detach()
  return { heap: usedSize, data, nodes, listeners: jsEventListeners }
}

/** The total size of a heap snapshot, without machine code and without what the browser adds. */
async function heapData(client: CDPSession): Promise<number> {
  const chunks: string[] = []
  // The snapshot arrives as text in pieces, through events. The listener must be there before the
  // command is sent, or the first pieces would be missed.
  client.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => void chunks.push(chunk))
  await client.send('HeapProfiler.takeHeapSnapshot')
  const { snapshot, nodes } = JSON.parse(chunks.join(''))
  const { node_fields: fields, node_types: types } = snapshot.meta
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')]
  let sum = 0
  // `nodes` is one flat list of numbers, with `fields.length` of them for each node. With the
  // fields type, name, id and self_size, the third node begins at 8 and its size is at 11.
  for (let index = 0; index < nodes.length; index += fields.length) {
    // A node holds its type as a number, which is an index into the names at `types[type]`.
    if (!['code', 'native'].includes(types[type][nodes[index + type]])) sum += nodes[index + size]
  }
  return sum
}

/** Waits until the page has preloaded its code, which it does while the viewer is idle. */
async function waitForPreloadedCode(page: Page): Promise<void> {
  // Starting from now means that at least four seconds pass, even if no script is requested at
  // all.
  let last = Date.now()
  const onRequest = (request: Request) => {
    if (request.url().endsWith('.js')) last = Date.now()
  }
  page.on('request', onRequest)
  // Each further script sets `last` again and so restarts the four seconds. If the requests don't
  // pause for that long within a minute, the test fails.
  await expect.poll(() => Date.now() - last, { timeout: 60_000 }).toBeGreaterThan(4000)
  page.off('request', onRequest)
}

/** The first rounds aren't measured: they fill caches that are meant to stay. */
async function growth(page: Page, rounds: { first: number; counted: number }, round: () => Promise<void>) {
  // These rounds come before the wait for scripts, so that code which they cause to load is there
  // before the first measurement.
  for (let done = 0; done < rounds.first; done++) await round()
  await waitForPreloadedCode(page)
  const before = await measureMemory(page)
  for (let done = 0; done < rounds.counted; done++) await round()
  const after = Object.entries(await measureMemory(page))
  // A heap that grows from 50 MB to 51.5 MB gives `heap 3.0 %`. A figure that shrinks gives a
  // negative percentage.
  return after.map(([name, now]) => `${name} ${((now / before[name]! - 1) * 100).toFixed(1)} %`).join(', ')
}

test('memory after moves of the focus', async ({ page, remote, signedIn }) => {
  await signedIn()
  await expectHomeLoaded(page)
  // With 20 keys in the sequence, this makes 10 rounds that aren't measured and 50 that are: 200
  // and 1,000 moves.
  const grown = await growth(
    page,
    { first: 200 / KEY_SEQUENCE.length, counted: 1000 / KEY_SEQUENCE.length },
    async () => {
      for (const key of KEY_SEQUENCE) {
        await remote.press(key)
        // Waits for the next frame, so that the keys don't all fall into the same one.
        await page.evaluate(() => new Promise(requestAnimationFrame))
      }
    },
  )
  printRow('Memory after 1,000 moves over Home', grown, '5 % more')
})

test('memory after titles', async ({ page, remote, signedIn }) => {
  const film = 'The Harbour Keeps Count'
  await signedIn()
  await goToRail(page, remote, 'Continue watching', film)
  // A round ends with the focus on the film's tile, where the next one starts. The checks of the
  // focus keep a key from being sent before its page is ready.
  const grown = await growth(page, { first: 10, counted: 50 }, async () => {
    await remote.press('select')
    await expectFocusOn(page, 'Continue')
    await remote.press('select')
    await expectPlaying(page)
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Continue')
    await remote.press('back')
    await expectFocusOn(page, film)
  })
  printRow('Memory after 50 titles opened, played and closed', grown, '5 % more')
  printRow('Video elements left in the page', String(await page.locator('video').count()), 'none')
})

test('memory after previews', async ({ page, remote, signedIn }) => {
  await setHomeRails(page, ['player_rails', 'morphing_rails', 'top10_rails'], { trailer: { mode: 'direct' } })
  await signedIn()
  const expectPreviewIn = (row: number) =>
    expect(page.locator(`[data-rail="${row}"] [data-focused] .tile-preview[data-playing]`)).toBeAttached({
      timeout: 20_000,
    })
  // The first tile of the rail of channels opens the guide.
  await remote.expectFocus('home-rail-0-0')
  await remote.press('right')
  await expectPreviewIn(0)
  // Each round plays a trailer and a channel.
  const grown = await growth(page, { first: 3, counted: 25 }, async () => {
    // A round visits rows 1 and 0, so the 25 counted rounds make the 50 previews of the printed
    // row.
    await remote.press('down')
    await expectPreviewIn(1)
    await remote.press('up')
    await expectPreviewIn(0)
  })
  printRow('Memory after 50 previews', grown, '5 % more')
  // Two moves down from row 0 leave both rails whose previews were played, so their videos should
  // be gone when they are counted.
  await remote.press('down', 'down')
  await page.waitForTimeout(500)
  printRow('Video elements left after them', String(await page.locator('video').count()), 'none')
})

test.describe(() => {
  test.use(phone)

  test('memory after reels', async ({ page, host, signedIn }) => {
    await signedIn('Home', '/phone/')
    await host.call('navigation', 'push', 'Vertical_Player')
    // A locator searches again at each use, so `title` follows the swipes to whichever reel isn't
    // hidden at the time.
    const title = page.locator('.reels-cell > [aria-hidden="false"]').getByTestId('verticals_title_text_label')
    await expect(title).toBeVisible({ timeout: 30_000 })
    await expect(page.getByTestId('verticals_swipe_hint')).toBeVisible()
    let videos = 0
    const grown = await growth(page, { first: 20, counted: 80 }, async () => {
      await swipeReels(page, 'up')
      await expect(title).toBeVisible()
      // Keeps the highest number seen after any swipe, including the 20 that the memory figures
      // leave out.
      videos = Math.max(videos, await page.locator('video').count())
    })
    printRow('Memory from the 20th to the 100th reel', grown, '5 % more')
    await page.getByTestId(/^verticals_back_button/).tap()
    // The reels must have left the page before the remaining videos are counted.
    await expect(title).toHaveCount(0)
    const left = await page.locator('video').count()
    printRow('Video elements among reels, and after them', `${videos}, ${left}`, '7, none')
  })
})
