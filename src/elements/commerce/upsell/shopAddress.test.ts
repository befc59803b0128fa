import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { shopAddress } from './shopAddress'

test.each([
  ['https://shop.example/more', 'www.tv.example', 'https://shop.example/more'],
  ['shop.example/more', undefined, 'https://shop.example/more'],
  ['none', 'www.tv.example', 'https://www.tv.example'],
  ['javascript:alert(1)', 'mailto:help@tv.example', undefined],
  ['', '', undefined],
])('an offer at %j, of an operator at %j, leads to %j', (url, website, address) => {
  expect(
    shopAddress({ ...appStore.getState(), product: { upsell: { url } }, application: { settings: { website } } }),
  ).toBe(address)
})
