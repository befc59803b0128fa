import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { findItemIndexes } from './itemIndexes'

const rated = (_id: string, rating = '') => ({ _id, parental: { ratings: [{ iso3: 'NLD', rating }] } })

// A child's profile: it may not see what is rated "18".
beforeEach(() => {
  appStore.getState().setApplication({ settings: { agerating: { ratings: [{ name: '18', type: 'Adults 18+' }] } } })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  profileStore.setState({ currentProfile: { parental: { index: 0 } } })
  setCategories('Channels', [
    { items: [rated('a'), rated('hidden', '18')] },
    { items: [rated('hidden', '18'), rated('b'), rated('a')] },
  ])
})

test.each([
  ['a', 1, { categoryIndex: 1, itemIndex: 2 }],
  ['a', 7, { categoryIndex: 0, itemIndex: 0 }],
  // Outside the open category, the index counts only what the profile may see.
  ['b', 0, { categoryIndex: 1, itemIndex: 0 }],
  ['hidden', 1, { categoryIndex: 1, itemIndex: 0 }],
  ['hidden', -1, undefined],
  ['unknown', 0, undefined],
])('channel %s, searched from category %i, has the indexes %j', (id, categoryIndex, indexes) => {
  contentStore.getState().setChannelNav({ categoryIndex })
  expect(findItemIndexes('Channels', id)).toEqual(indexes)
})
