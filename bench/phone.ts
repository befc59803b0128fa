// How evenly a slow phone draws while a finger flings Home and swipes its hero, beside a page of plain elements.
import type { CDPSession, Page } from '@playwright/test'
import { phone } from '../e2e/steps/devices'
import { test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { printRow, quantile } from './figures'

const SLOWED = 6
const FLINGS = 3
const SWIPES = 4
const SETTLE_MS = 700

test.use(phone)

/** The times between the frames that are drawn meanwhile. */
async function framesDuring(page: Page, deed: () => Promise<void>): Promise<number[]> {
  const watch = await page.evaluateHandle(() => {
    const notes = { times: [] as number[], goesOn: true }
    const note = (time: number) => {
      notes.times.push(time)
      if (notes.goesOn) requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
    return notes
  })
  await deed()
  return watch.evaluate(notes => {
    notes.goesOn = false
    return notes.times.slice(1).map((time, at) => time - notes.times[at]!)
  })
}

/** Rounds of a finger that lets go at full speed. */
async function flick(page: Page, client: CDPSession, rounds: number, from: [number, number], way: [number, number]) {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part?: number) => {
    const touchPoints = part === undefined ? [] : [{ x: from[0] + way[0] * part, y: from[1] + way[1] * part }]
    return client.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
  for (let round = 0; round < rounds; round++) {
    await touch('touchStart', 0)
    for (let step = 1; step <= 10; step++) await touch('touchMove', step / 10)
    await touch('touchEnd')
    await page.waitForTimeout(SETTLE_MS)
  }
}

/** The pictures that Home has drawn, in their places, with nothing around them. */
const plainCopyOf = (page: Page) =>
  page.getByTestId('page_scrollview_element').evaluate(view => {
    const pictures = [...view.querySelectorAll('img')].map(picture => {
      const { left, top, width, height } = picture.getBoundingClientRect()
      const place = `left:${left}px;top:${top + view.scrollTop}px;width:${width}px;height:${height}px`
      return `<img src="${picture.src}" decoding="async" style="position:absolute;object-fit:cover;${place}">`
    })
    return `<!doctype html><meta name="viewport" content="width=device-width"><body style="margin:0;background:#000">
      <div style="position:relative;overflow:hidden;height:${view.scrollHeight}px">${pictures.join('')}</div>`
  })

test('a finger on a phone', async ({ page, host, signedIn }) => {
  await host.preset('performance', { flags: { heroMode: 'full' } })
  await signedIn('Home', '/phone/')
  await expectHomeLoaded(page)
  // Until what is fetched in a quiet moment has come.
  await page.waitForTimeout(4000)
  const client = await page.context().newCDPSession(page)
  const slowDown = (rate: number) => client.send('Emulation.setCPUThrottlingRate', { rate })
  const fling = () => framesDuring(page, () => flick(page, client, FLINGS, [200, 700], [0, -500]))

  await slowDown(SLOWED)
  const swipe = await framesDuring(page, () => flick(page, client, SWIPES, [360, 300], [-280, 0]))
  const home = await fling()
  const homeWay = await page.getByTestId('page_scrollview_element').evaluate(view => view.scrollTop)

  await slowDown(1)
  const body = await plainCopyOf(page)
  await page.route('**/plain-phone', route => route.fulfill({ contentType: 'text/html', body }))
  await page.goto('/plain-phone')
  await slowDown(SLOWED)
  const plain = quantile(await fling(), 0.95)
  const plainWay = await page.evaluate(() => scrollY)

  const row = (name: string, frames: number[]) => {
    const late = quantile(frames, 0.95)
    printRow(name, `${(late / plain).toFixed(2)} times: 95 % of the frames within ${late.toFixed(1)} ms`, '1.5 times')
  }
  printRow(
    `Phone, a plain page flung by ${Math.round(plainWay)} px`,
    `95 % of the frames within ${plain.toFixed(1)} ms`,
    '',
  )
  row(`Phone, Home flung by ${Math.round(homeWay)} px`, home)
  row('Phone, the hero swiped', swipe)
})
