import { expect, test } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'
import type { LayoutType } from './layoutChoice'

async function on(platform: string) {
  stubPlatform(platform)
  return import('./layoutChoice')
}

const rail = { kind: 'rectangle_rails', styling: {} }
const linkRail = { ...rail, styling: { content: { link_to_hero: true } } }
const grid = { kind: 'square_grids', styling: {} }
const hero = [{ sliders: {} }]

// The layout on a television, and on a phone if it differs.
test.each<[string, string, object, LayoutType, LayoutType?]>([
  ['a hero over rails', 'Movies', { hero, content: [rail] }, 'heroRails'],
  ['a hero over a grid', 'Movies', { hero, content: [rail, grid] }, 'collapsibleHero'],
  [
    'a hero over rails of all categories',
    'Movies',
    { hero, content: [rail, { kind: 'tile_multi_rails' }] },
    'multirail',
  ],
  ['rails alone', 'Favorites', { hero: [null], content: [rail] }, 'plain'],
  ['Home without a hero', 'Home', { content: [rail] }, 'heroRails', 'plain'],
  ['Home as a grid', 'Home', { content: [grid] }, 'plain'],
  ['rails with a link preview', 'Series', { content: [linkRail] }, 'heroRails', 'plain'],
  ['rails with a link preview, and a grid', 'Series', { content: [linkRail, grid] }, 'plain'],
  [
    "a kind of grid that screens don't support",
    'Series',
    { hero, content: [{ ...grid, kind: 'round_grids' }] },
    'heroRails',
  ],
  ['details', 'Movie', { hero: [{ details_compact: null }], content: [grid] }, 'details'],
  ['details as the second hero', 'Movie', { hero: [...hero, { details_top: {} }], content: [] }, 'heroRails'],
])('the layout for %s', async (_, type, screen, onTelevision, onPhone = onTelevision) => {
  const layoutOn = async (platform: string) => (await on(platform)).deriveLayoutType({ type, ...screen } as never, type)
  expect([await layoutOn('androidtv'), await layoutOn('android')]).toEqual([onTelevision, onPhone])
})

test('a route without a screen has no layout', async () => {
  expect((await on('androidtv')).deriveLayoutType(undefined, 'Home')).toBe('none')
})
