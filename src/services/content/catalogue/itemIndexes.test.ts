import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore, getChannelBundles } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { findChannelIndexAndCategoryIndex } from './itemIndexes'

const rated = (_id: string, rating = '') => ({ _id, parental: { ratings: [{ iso3: 'NLD', rating }] } })

// A child's profile: it may not see what is rated "18".
beforeEach(() => {
  appStore.getState().setApplication({ settings: { agerating: { ratings: [{ name: '18', type: 'Adults 18+' }] } } })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  profileStore.setState({ currentProfile: { parental: { index: 0 } } })
  contentStore.getState().setHydratedBundles('Channels', {
    categories: [
      { items: [rated('a'), rated('hidden', '18')] },
      { items: [rated('hidden', '18'), rated('b'), rated('a')] },
    ],
  })
})

test.each([
  ['a', 1, { category_index: 1, item_index: 2 }],
  ['a', 7, { category_index: 0, item_index: 0 }],
  // Outside the open category, the index counts only what the profile may see.
  ['b', 0, { category_index: 1, item_index: 0 }],
  ['hidden', 1, { category_index: 1, item_index: 0 }],
  ['hidden', -1, null],
  ['unknown', 0, null],
])('channel %s, searched from category %i, has the indexes %j', (id, categoryIndex, indexes) => {
  contentStore.getState().setChannelNav({ categoryIndex })
  expect(findChannelIndexAndCategoryIndex(getChannelBundles().categories, id)).toEqual(indexes)
})
