import { act } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../../app/mount.fixture'
import { contentStore } from '../../../app/stores/contentStore'
import { type FullProfile, profileStore } from '../../../app/stores/profileStore'
import { registerAdapters } from '../../../content/adapters/registerAdapters'
import { stubStorage } from '../../../content/storage.fixture'
import type { ContentItem } from '../../../schemas/contentItem'
import type { RailDescriptor } from '../../../schemas/descriptor/rail'
import { useGridListItems } from './useGridListItems'

registerAdapters()

const styling = { content: { type: 'Favorites', list: { type: 'Movies' } } } as RailDescriptor
let shown: readonly object[] = []

function Rail() {
  shown = useGridListItems(styling, undefined)
  return null
}

test('a rail of favourites updates with the profile, even if its page loads no items for it', () => {
  stubStorage(['Movies'])
  const films = ['m1', 'm2'].map(_id => ({ _id, _contentType: 'Movies' }) as ContentItem)
  contentStore.setState({ moviesListFlat: new Map(films.map(film => [film._id, film])) })
  const like = (...movies: string[]) =>
    profileStore.setState({ currentProfile: { favorites: { movies } } as unknown as FullProfile })
  like('m2')
  mount(<Rail />)
  expect(shown).toEqual([films[1]])
  act(() => like('m1', 'm2'))
  expect(shown).toEqual(films)
})
