import { expect, test } from './steps/fixtures'

const THEME = '/workbench/controls.html?page=theme'
const onAccent = 'rgb(32, 20, 10)'
const textColor = 'rgb(246, 241, 231)'

test('a focused button changes the colour of its text and icon, and restores it', async ({ page, remote, picture }) => {
  await page.goto(THEME)
  await remote.expectFocus('Buttons')
  const button = page.getByTestId('pressable_pressable_element').first()
  await expect(button).toHaveCSS('background-color', 'rgb(242, 166, 94)')
  await expect(button.getByText('Buttons')).toHaveCSS('color', onAccent)
  await expect(button.locator('svg')).toHaveCSS('fill', onAccent)
  await picture('theme')
  await remote.press('right')
  await expect(button.getByText('Buttons')).toHaveCSS('color', textColor)
  await expect(button.locator('svg')).toHaveCSS('fill', textColor)
})

test('an element that grows or gets a border moves nothing around it', async ({ page, remote }) => {
  await page.goto(THEME)
  await remote.expectFocus('Buttons')
  await page.evaluate(() => document.fonts.ready)
  const next = page.locator('[data-focus-key=Grids]')
  const before = await next.boundingBox()
  for (let step = 0; step < 6; step++) await remote.press('right')
  await remote.expectFocus('Rails')
  await expect(page.locator('[data-focused]')).toHaveCSS('transform', 'matrix(1.08, 0, 0, 1.08, 0, 0)')
  expect(await next.boundingBox()).toEqual(before)
})

test('only fonts that a text needs are loaded', async ({ page, remote }) => {
  const fonts: string[] = []
  page.on('request', request => {
    if (request.resourceType() === 'font') fonts.push(request.url().replace(/.*\/|-[^-]*$/g, ''))
  })
  await page.goto('/workbench/controls.html?page=lists')
  await remote.expectFocus('reload')
  await page.evaluate(() => document.fonts.ready)
  expect(fonts).toEqual(['lato-latin-400-normal'])
})

test('a screen can have a background of its own', async ({ page, remote }) => {
  await page.goto(THEME)
  await remote.expectFocus('Buttons')
  const background = page.locator('img[src*="/content/art/"]')
  await expect(background).toHaveCSS('object-fit', 'cover')
  await remote.press('down', 'down')
  await remote.expectFocus('design')
  await remote.press('select')
  await expect(background).toHaveCount(0)
})
