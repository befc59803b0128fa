import { expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { shareLink } from './shareItem'

test.each([
  ['www.tv.example/app/', 'https://www.tv.example/app/?'],
  ['tv.example:8080', 'https://tv.example:8080?'],
  ['/web/', '/web/?'],
  ['', '?'],
])(`with the web application's address "%s", links start with %s`, (webtv, start) => {
  appStore.setState({ application: { settings: { webtv } } })
  expect(shareLink({ _id: 'a', _contentType: 'Movies' })).toBe(`${start}sharing=true&type=video&content=Movie&id=a`)
})

test("a link names the title's page, and special characters of the id are escaped", () => {
  appStore.setState({ application: { settings: { webtv: 'https://tv.example/' } } })
  expect(shareLink({ _id: 'a&user=b', _contentType: 'Series' })).toBe(
    'https://tv.example/?sharing=true&type=video&content=Seasons&id=a%26user%3Db',
  )
})
