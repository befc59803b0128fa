import { expect, test } from 'vitest'
import { type HeroButtonConditions, heroButtons } from './heroButtons'

const usual = { playsDirectly: true, mustPay: false, hasProgress: false, isLive: true, canRestart: false }

test.each<[string, Partial<HeroButtonConditions>, string[]]>([
  ['Movies', { hasProgress: true }, ['continue']],
  ['Movies', { hasProgress: true, mustPay: true }, ['purchase_option']],
  ['Shorts', { playsDirectly: false, hasProgress: true, mustPay: true }, ['information', 'purchase_option']],
  ['Series', { hasProgress: true }, ['information']],
  ['Radios', { playsDirectly: false, mustPay: true }, ['watch_now', 'purchase_option']],
  ['Games', { mustPay: true }, ['play']],
  ['Channels', { canRestart: true }, ['watch_now', 'restart']],
  ['Channels', { canRestart: true, playsDirectly: false }, ['information']],
  ['Channels', { canRestart: true, mustPay: true }, ['purchase_option']],
  ['Channels', { isLive: false }, []],
  ['Albums', { mustPay: true }, ['information', 'purchase_option']],
])('for %s with %o, a hero offers the buttons %o', (type, facts, names) => {
  expect(heroButtons(type, { ...usual, ...facts })).toEqual(names)
})
