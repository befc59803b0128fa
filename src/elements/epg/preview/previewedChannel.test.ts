import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { mayPreview } from './previewedChannel'

const channel = { _id: 'ch1' } as ContentItem
const cartoon = { s: 0, e: 100, p: 'AL' }
const thriller = { s: 100, e: 200, p: '16' }

function watchAs(index: number) {
  const ratings = [{ name: '16', type: 'Young Adults 16+' }]
  appStore.setState({ application: { settings: { agerating: { ratings } } } } as never)
  profileStore.setState({ currentProfile: { parental: { index } } } as never)
  epgStore.setState({ epgTv: [{ i: 'ch1', epg: [cartoon, thriller] }] })
}

test.each([
  ["a programme for the child's age has a preview", 0, channel, undefined, 50, true],
  ["a programme above the child's age, found in the guide, has no preview", 0, channel, undefined, 100, false],
  ["a programme above the child's age, chosen by the viewer, has no preview", 0, channel, thriller, 150, false],
  ['the same programme has a preview for an adult', 4, channel, thriller, 150, true],
  ["a programme that isn't on air has no preview", 4, channel, cartoon, 150, false],
  ['a locked channel has no preview', 4, { ...channel, parental: { enabled: true } }, undefined, 50, false],
  ['a channel outside the subscription has no preview', 4, { ...channel, upsell: true }, undefined, 50, false],
])('%s', (_, age, item, program, now, isShown) => {
  watchAs(age)
  expect(mayPreview(item as ContentItem, program, now)).toBe(isShown)
})
