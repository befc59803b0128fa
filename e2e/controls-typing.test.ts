import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'

test.describe('on a television', () => {
  test.beforeEach(async ({ page, remote }) => {
    await page.goto('/workbench/controls.html?page=typing')
    await remote.expectFocus('keyboard-key-a')
  })

  test('a user name and a password are typed with the remote control', async ({ page, remote, picture }) => {
    const field = (name: string) => page.locator(`[data-focus-key="${name}"]`)
    await remote.press('left', 'select')
    await remote.expectFocus('keyboard-square-item-0')
    await remote.press('down', 'select', 'right', 'select')
    await expect(field('userid').getByTestId('input_text_label')).toHaveText('ab')
    // The icon has the theme's text colour.
    await expect(page.locator('[data-focus-key=keyboard-item-6] svg')).toHaveCSS('fill', 'rgb(246, 241, 231)')
    await picture('keyboard')
    await remote.press('left', 'down', 'down', 'down')
    await expect(page.locator('[data-focus-key][data-focused]')).toHaveText('$%^')
    await remote.press('left', 'select')
    await remote.expectFocus('userid')
    await expect(page.getByTestId('keyboard_view_container')).toHaveCount(0)

    await remote.press('down', 'select')
    await remote.expectFocus('keyboard-square-item-0')
    await remote.press('down', 'select', 'right', 'select', 'back')
    await remote.expectFocus('pass')
    await expect(field('pass')).toHaveText('**')
    await remote.press('right', 'select')
    await remote.expectFocus('pass-eye')
    await expect(field('pass')).toHaveText('ab')
    await remote.press('select')
    await expect(field('pass')).toHaveText('**')
    await remote.press('left')
    await remote.expectFocus('pass')
  })

  test('the focus wraps around in the rows of the keyboard, stops at its lower edge and leaves it at the top', async ({
    page,
    remote,
  }) => {
    await remote.press('left', 'select')
    await remote.expectFocus('keyboard-square-item-0')
    await remote.press('left')
    await remote.expectFocus('keyboard-square-item-9')
    await remote.press('right', 'down', 'down', 'down', 'down', 'down')
    await remote.expectFocus('keyboard-item-0')
    await expect(page.locator('[data-focus-key=keyboard-item-3]')).toHaveAccessibleName('Space')
    await remote.press('select')
    await expect(page.locator('[data-focus-key="keyboard-square-item-10"]')).toHaveText('!')
    await remote.press('up', 'up', 'up', 'up', 'up')
    await remote.expectFocus('userid')
    await expect(page.getByTestId('keyboard_view_container')).toHaveCount(0)
  })

  test('a physical keyboard types characters, within the capitals and the maximum length that a field demands', async ({
    page,
    remote,
  }) => {
    const code = page.locator('[data-focus-key="code"]')
    await remote.press('left', 'select')
    await remote.expectFocus('keyboard-square-item-0')
    for (const key of ['m', 'Shift', 'Tab', 'F2', 'E', ' ', 'x', 'Backspace']) await page.keyboard.press(key)
    await remote.press('down', 'down', 'down', 'down', 'right', 'select')
    await page.keyboard.press('z')
    await expect(page.getByTestId('input_text_label')).toHaveText('mE Z')
    await remote.press('back', 'down', 'down', 'down', 'down', 'select')
    await remote.expectFocus('keyboard-square-item-0')
    for (const key of ['1', 'a', '2', '3', '4', '5']) await page.keyboard.press(key)
    await expect(code).toHaveText('1234')
    await page.keyboard.press('Backspace')
    await expect(code).toHaveText('123')
    await page.keyboard.press('Enter')
    await remote.expectFocus('code')
    await expect(page.getByTestId('keyboard_view_container')).toHaveCount(0)
    await expect(code).toHaveText('123')
  })

  test('the field stays in sight above the keyboard', async ({ page, remote, picture }) => {
    const field = page.locator('[data-focus-key="low"]')
    const bottomOf = async () => {
      const { y, height } = (await field.boundingBox())!
      return y + height
    }
    const before = await bottomOf()
    await remote.press('left', 'down', 'down', 'down', 'down', 'down', 'select')
    const panel = (await page.getByTestId('keyboard_view_container').boundingBox())!
    expect(before).toBeGreaterThan(panel.y)
    await expect.poll(bottomOf).toBeLessThan(panel.y)
    await picture('keyboard-low-field')
    await remote.press('back')
    await remote.expectFocus('low')
    await expect.poll(bottomOf).toBe(before)
  })

  test('the small keyboard changes between lower case, upper case and symbols', async ({ page, remote, picture }) => {
    const query = page.getByTestId('query')
    await remote.press('select', 'up', 'right', 'select')
    await remote.expectFocus('top-func-row-1')
    await remote.press('down', 'left', 'select')
    await expect(query).toHaveText('aB')
    await remote.press('up', 'right', 'right', 'select')
    await expect(page.locator('[data-focus-key="keyboard-key-!"]')).toBeVisible()
    await picture('small-keyboard-symbols')
    await remote.press('left', 'left', 'select')
    await remote.expectFocus('top-func-row-0')
    await remote.press('down', 'select')
    await expect(query).toHaveText('aBa')
  })
})

test('speech is added to the text, and the microphone stops when the keyboard closes', async ({
  page,
  remote,
  host,
}) => {
  await host.preset('speech', { available: true })
  await page.goto('/workbench/controls.html?page=typing')
  await remote.expectFocus('keyboard-key-a')
  await remote.press('left', 'select')
  await remote.expectFocus('keyboard-square-item-0')
  await remote.press('select', 'down', 'down', 'down', 'down', 'left', 'left', 'left', 'left', 'select')
  const microphone = page.getByRole('button', { name: 'Stop recording' })
  await expect(microphone).toBeVisible()
  await host.call('speech', 'say', 'harbour')
  await expect(page.getByTestId('input_text_label')).toHaveText('1harbour')
  await expect(microphone).toHaveCount(0)

  await remote.press('select')
  expect(await host.call('speech', 'isListening')).toBe(true)
  await remote.press('back')
  await remote.expectFocus('userid')
  expect(await host.call('speech', 'isListening')).toBe(false)
})

test.describe('in a browser', () => {
  test.use(browser)

  test('text fields keep the cursor while the mouse moves', async ({ page, remote, picture }) => {
    await page.goto('/web/workbench/controls.html?page=typing')
    const search = page.getByRole('textbox', { name: 'Search' })
    await search.click()
    await page.keyboard.type('harbr')
    await page.keyboard.press('ArrowLeft')
    await page.mouse.move(300, 60)
    await page.mouse.move(300, 62)
    await page.keyboard.type('ou')
    await expect(search).toHaveValue('harbour')
    await picture('fields-browser')
    await page.getByTestId('input_clear_button_action_pressable_element').click()
    await page.keyboard.type('x')
    await expect(search).toHaveValue('x')
    // During the input of an input method, Tab selects a suggestion instead of leaving the field.
    await search.dispatchEvent('keydown', { key: 'Tab', isComposing: true })
    await expect(search).toBeFocused()
    for (const key of ['Tab', 'Space', 'y', 'Space', 'z']) await page.keyboard.press(key)
    await expect(search).toHaveValue('y z')
    for (const key of ['Tab', 'Tab']) await page.keyboard.press(key)
    await remote.expectFocus('round')
  })
})
