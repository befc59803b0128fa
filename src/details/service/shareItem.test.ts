import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { shareLink } from './shareItem'

test("a link names the title's page, and an id adds nothing to its query", () => {
  appStore.setState({ application: { settings: { webtv: 'https://tv.example/' } } })
  expect(shareLink({ _id: 'a&user=b', _contentType: 'Series' })).toBe(
    'https://tv.example/?sharing=true&type=video&content=Seasons&id=a%26user%3Db',
  )
})
