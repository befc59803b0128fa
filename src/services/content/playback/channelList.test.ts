import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { findChannelSiblings } from './channelList'

test('a child zaps past channels above its age, even if the operator has written the rating as a number', async () => {
  const rated = { parental: { ratings: [{ iso3: 'NLD', rating: '16' }] } }
  const channels = [{ _id: 'news' }, { _id: 'late', ...rated }, { _id: 'night', ...rated }]
  appStore.getState().setApplication({ settings: { agerating: { ratings: [{ name: 16, type: 'Young Adults 16+' }] } } })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  await contentStore.getState().setBundlesByConfig('Channels', { categories: [{ channels }] })
  const zapped = (from: string, level: number) => {
    profileStore.setState({ currentProfile: { id: 'a1', parental: { index: level } } })
    return findChannelSiblings(from)?.itemList.map(({ _id }) => _id)
  }

  expect(zapped('news', 4)).toEqual(['news', 'late', 'night'])
  expect(zapped('news', 0)).toEqual(['news'])
  // The channel was opened with the parental code.
  expect(zapped('late', 0)).toEqual(['news', 'late'])
})
