import { act } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../../../base/app/mount.fixture'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { type FullProfile, profileStore } from '../../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { registerAdapters } from '../../../../services/content/adapters/registerAdapters'
import { stubStorage } from '../../../../services/content/storage.fixture'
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
