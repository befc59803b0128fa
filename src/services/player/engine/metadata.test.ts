import { expect, test } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { getMetadata } from './metadata'

const item = { _id: 'i1', name: 'Item', provider: {}, ads: { vast_url: 'https://ads.test' } }
const program = { n: 'News' }
const subItem = { name: 'Child' }

test.each([
  ['Series', 'seriesNav', { item, subItem }, ['Episode', 'Item', 'Child', 'Child', 'https://ads.test']],
  ['Series', 'seriesNav', { item, subItem: null }, undefined],
  ['Channels', 'channelNav', { item, program }, ['Channel', 'Item', 'News', 'Item', 'https://ads.test']],
  ['CatchupTV', 'channelNav', { item, program }, ['CachtupTV', 'Item', 'News', 'Item', undefined]],
  ['Recordings', 'recordingNav', { channel: item, program }, ['Recordings', 'News', 'Item', 'News', undefined]],
  ['Games', 'gameNav', { item }, undefined],
])('the metadata of a %s stream, with %s = %o', (contentType, name, state, expected) => {
  contentStore.setState({ [name]: state })
  const title = getMetadata({ contentType })
  const { content, metadata, adTag } = title ?? {}
  expect(title && [content?.contentType, content?.name, content?.subname, metadata?.title, adTag]).toEqual(expected)
  if (content) expect(content.provider).toBe('No Provider')
})
