import { expect, test } from 'vitest'
import { resolveClientColors } from './clientColors'

test("a child's profile uses its own colours if the theme has them", () => {
  const theme = {
    hero_gradient_start_color: 'red',
    hero_gradient_start_color_kids: 'pink',
    player_gradient_start_color: 'blue',
    player_gradient_start_color_kids: '',
  }
  expect(resolveClientColors(theme, true)).toMatchObject({ hero: 'pink', player: 'blue', details: undefined })
  expect(resolveClientColors(theme, false)).toMatchObject({ hero: 'red', player: 'blue' })
  expect(resolveClientColors(undefined, true).hero).toBe(undefined)
})
