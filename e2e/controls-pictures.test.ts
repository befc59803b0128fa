import { expect, test } from './steps/fixtures'

test.use({ expectedErrors: [/missing|503/] })

const PAGE = '/workbench/controls.html?page=pictures'

test('a tile shows a dark background until its image has loaded, and keeps it if the image is missing', async ({
  page,
  operator,
}) => {
  const remove = operator.rule({ path: /play-widescreen/, hang: true })
  await page.goto(PAGE)
  const background = (name: string) => page.getByTestId(`${name}_placeholder`)
  await expect(background('provider_image')).toBeHidden()
  await expect(background('play_image')).toBeVisible()
  await expect(background('broken')).toBeVisible()
  await expect(page.getByTestId('broken')).toBeHidden()
  await expect(page.getByTestId('play_icon_background')).toBeVisible()
  remove()
})

test('a favourite has a heart icon', async ({ page, remote }) => {
  await page.goto(PAGE)
  await remote.expectFocus('play')
  const heart = page.getByTestId('play_favorite')
  await expect(heart).toHaveCount(0)
  await remote.press('select')
  await expect(heart).toBeVisible()
  await remote.press('select')
  await expect(heart).toHaveCount(0)
})

test('no new images are requested while a key is held', async ({ page, operator, remote }) => {
  await page.goto(PAGE)
  await remote.expectFocus('play')
  await remote.press(...Array(7).fill('down'))
  await remote.expectFocus('row-5-0')

  await page.keyboard.down('ArrowDown')
  // The timer for a long press runs in the page, where a busy machine delays it.
  await page.evaluate(() => new Promise(resolve => setTimeout(resolve, 600)))
  for (let repeat = 0; repeat < 25; repeat++) {
    await page.keyboard.down('ArrowDown')
    await page.waitForTimeout(40)
  }
  await remote.expectFocus('row-31-0')
  await expect(page.locator('[data-focused] img')).toHaveCount(0)
  // Rows that were rendered before the key counted as held may have requested their images.
  expect(operator.requests.filter(({ path }) => /\/row-(2[1-9]|3\d)-/.test(path))).toEqual([])

  await page.keyboard.up('ArrowDown')
  await expect(page.locator('[data-focused] img')).toBeAttached()
})

test('images whose server fails for a moment appear afterwards by themselves', async ({ page, operator }) => {
  const endOutage = operator.rule({ path: /play-widescreen|logo/, status: 503 })
  await page.goto(PAGE)
  await page.waitForLoadState('networkidle')
  endOutage()
  await expect(page.getByTestId('play_image_placeholder')).toBeHidden()
  // The page shows this one only after its size is known.
  await expect(page.getByTestId('remoteimage_image_element')).toBeVisible()
})

test('images that still fail after hours appear soon after the connection is back', async ({ page, operator }) => {
  const endOutage = operator.rule({ path: /play-widescreen|logo/, status: 503 })
  await page.clock.install()
  await page.goto(PAGE)
  await page.waitForLoadState('networkidle')
  // The clock advances in steps, because a retry is only scheduled when the previous request has failed.
  const after = async <Result>(ms: number, observe: () => Result) => {
    await page.clock.fastForward(ms)
    return observe()
  }
  const countRequests = () => operator.requests.filter(({ path }) => path.includes('play-widescreen')).length
  await expect.poll(() => after(1_800_000, countRequests), { intervals: [100] }).toBeGreaterThan(12)

  const count = countRequests()
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect.poll(countRequests).toBeGreaterThan(count)
  endOutage()
  for (const image of ['play_image', 'remoteimage_image_element'])
    await expect.poll(() => after(8000, () => page.getByTestId(image).isVisible()), { intervals: [100] }).toBe(true)
})

test('images keep their aspect ratio, also those that load only after an outage', async ({ page, operator }) => {
  const endOutage = operator.rule({ path: /\.jpg/, status: 503 })
  await page.goto(PAGE)
  await expect.poll(() => operator.requests.filter(({ path }) => path.endsWith('.jpg')).length).toBeGreaterThan(5)
  await page.waitForLoadState('networkidle')
  endOutage()
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  const shapeOf = (testId: string) =>
    page.getByTestId(testId).evaluate((image: HTMLImageElement) => {
      const { naturalWidth, naturalHeight, clientWidth, clientHeight } = image
      return Math.abs(clientWidth / clientHeight - naturalWidth / naturalHeight) < 0.05 ? 'true' : 'distorted'
    })
  for (const name of ['remoteimage_image', 'remoteimage_height_image', 'remoteimage_by_area', 'remoteimage']) {
    await expect.poll(() => shapeOf(`${name}_element`), name).toBe('true')
  }
})

test("a text of the operator can't run scripts", async ({ page }) => {
  await page.goto(PAGE)
  const text = page.getByTestId('html_renderer_text')
  await expect(text.locator('p')).toHaveText('Stored as references, with bold words & a link.')
  await expect(text.locator('script, [onerror], [href^=javascript]')).toHaveCount(0)
  await expect(text.getByText('link', { exact: true })).toHaveAttribute('target', '_blank')
})

for (const [baseOs, store] of [
  ['Android', '/store/apps/details?id=com.velqora.apps'],
  ['iOS', '/app/viewContentsUserReviews/id123456789'],
] as const) {
  test(`the banner leads to the application, then to the store of ${baseOs}`, async ({
    page,
    operator,
    host,
    remote,
  }) => {
    operator.rule({ path: /\/lookup$/, body: { results: [{ trackId: 123456789 }] } })
    await host.preset('device', { baseOs })
    await host.preset('openAddress', { opened: [] })
    await page.goto(PAGE)
    await remote.expectFocus('play')
    await page
      .getByTestId(/redirect_banner_button_action/)
      .first()
      .click()
    const opened = () =>
      page.evaluate(
        () =>
          (window as unknown as { hostSwitches: { openAddress: { opened: string[] } } }).hostSwitches.openAddress
            .opened,
      )
    await expect.poll(opened).toEqual(['velqora://home', expect.stringContaining(store)])
  })
}
