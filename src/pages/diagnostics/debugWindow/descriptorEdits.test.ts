import { expect, test } from 'vitest'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import {
  detailsTypeOf,
  hasRailsLinkedToHero,
  heroTypeOf,
  playerTypeOf,
  updateDetailsType,
  updateHeroType,
  updateLinkToHero,
  updateNavigatorType,
  updatePlayerType,
} from './descriptorEdits'

const menus = { kind: 'menu_rails', styling: { content: {} } }
const descriptor = {
  navigators: { television: { type: 'Drawer' }, tablet: { type: 'Left Menu' } },
  screens: [
    {
      type: 'Home',
      hero: [{ sliders: { _id: 'h' } }],
      content: [{ kind: 'rectangle_rails', styling: { content: { type: 'Content List' } } }, menus],
    },
    { type: 'Movies', hero: [{ sliders: { _id: 'm' } }], content: [] },
    { type: 'Movie Details', hero: [{ details_miracle: { _id: 'd' } }], content: [] },
    { type: 'Movie Player', content: [{ kind: 'player_video', styling: { _id: 'p' } }] },
    { type: 'Playlist Player', content: [{ kind: 'player_video', styling: { _id: 'l' } }] },
  ],
} as unknown as AppDescriptor
const before = structuredClone(descriptor)
const screen = (edited: AppDescriptor, type: string) => edited.screens?.find(entry => entry.type === type)

test('each edit only changes its own setting of the descriptor', () => {
  expect(updateNavigatorType(descriptor, 'tablet', 'Top Menu')).toMatchObject({
    navigators: { television: { type: 'Drawer' }, tablet: { type: 'Top Menu' } },
  })

  const single = updateHeroType(descriptor)
  expect(screen(single, 'Home')?.hero).toEqual([{ singles: { _id: 'h' } }])
  expect(screen(single, 'Movies')).toEqual(screen(descriptor, 'Movies'))
  expect([heroTypeOf(descriptor), heroTypeOf(single)]).toEqual([undefined, 'Single'])

  const sleek = updateDetailsType(descriptor, 'Sleek')
  expect(screen(sleek, 'Movie Details')?.hero).toEqual([{ details_sleek: { _id: 'd' } }])
  expect(screen(sleek, 'Movies')).toEqual(screen(descriptor, 'Movies'))
  expect([detailsTypeOf(descriptor), detailsTypeOf(sleek)]).toEqual([undefined, 'Sleek'])

  const linked = updateLinkToHero(descriptor, true)
  expect(screen(linked, 'Home')?.content).toEqual([
    { kind: 'rectangle_rails', styling: { content: { type: 'Content List', link_to_hero: true } } },
    menus,
  ])
  expect([hasRailsLinkedToHero(descriptor), hasRailsLinkedToHero(linked)]).toEqual([false, true])
  expect(descriptor).toEqual(before)
})

test('the look of all players but that of playlists can be changed and reset', () => {
  const sleek = updatePlayerType(updatePlayerType(descriptor, 'Sleek'), 'Sleek')
  expect(screen(sleek, 'Movie Player')?.content).toEqual([
    { kind: 'player_video', styling: { _id: 'p', type: 'Video Player Sleek' } },
  ])
  expect(screen(sleek, 'Playlist Player')).toEqual(screen(descriptor, 'Playlist Player'))
  expect(sleek.screens?.map(({ type }) => type).slice(-2)).toEqual(['Playlist Player', 'Video Player'])
  const normal = updatePlayerType(sleek, 'Normal')
  expect(normal.screens).toHaveLength(descriptor.screens!.length)
  expect([playerTypeOf(sleek), playerTypeOf(normal)]).toEqual(['Sleek', 'Normal'])
})
