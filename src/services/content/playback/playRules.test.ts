import { expect, test } from 'vitest'
import { effectiveOpenMiniPlayer, effectivePlayDirectly, navigateToDetailsPlays } from './playRules'

test.each([
  ['Channels', undefined, true],
  ['Channels', false, false],
  ['Movies', undefined, false],
  ['Movies', null, false],
  ['Movies', true, true],
  ['Verticals', true, false],
  [undefined, undefined, false],
])('%s with play_directly %j plays at once: %s', (type, flag, plays) => {
  expect(effectivePlayDirectly(type, flag)).toBe(plays)
})

test.each([
  ['Music', true, true],
  ['Radio', true, true],
  ['Channels', true, false],
  ['Albums', undefined, false],
  [undefined, true, false],
])('%s with open_mini_player %j opens the mini player: %s', (type, flag, opens) => {
  expect(effectiveOpenMiniPlayer(type, flag)).toBe(opens)
})

test('only types without a details page play when their details are opened', () => {
  const types = ['Movies', 'Channels', 'Radios', 'Cams', 'Games', 'Verticals']
  expect(types.filter(navigateToDetailsPlays)).toEqual(['Radios', 'Cams', 'Games', 'Verticals'])
})
