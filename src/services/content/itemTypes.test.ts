import { expect, test } from 'vitest'
import { SCHEMA_BY_CONTENT_TYPE } from '../../base/schemas/contentItem'
import * as guards from './itemTypes'

test('each content type except recordings has exactly one guard', () => {
  const guardCounts = Object.keys(SCHEMA_BY_CONTENT_TYPE).map(
    type => Object.values(guards).filter(guard => guard({ _contentType: type } as Parameters<typeof guard>[0])).length,
  )
  expect(guardCounts.filter(count => count === 1)).toHaveLength(14)
  expect(Object.values(guards).some(guard => guard({}))).toBe(false)
  expect([guards.isFeedData({ _contentType: 'RSSFeeds' }), guards.isMusicData({ _contentType: 'Albums' })]).toEqual([
    true,
    true,
  ])
})
