import { expect, test } from 'vitest'
import type { AppDescriptor } from '../../schemas/descriptor'
import { stubPlatform } from '../deployment/platform.fixture'

const MENU = 60

/** `units` converts pixels back to design units. */
async function importFor(platform: string) {
  stubPlatform(platform)
  const { s } = await import('./sizes')
  const { appStore } = await import('../stores/appStore')
  const { navigationStore } = await import('../stores/navigationStore')
  navigationStore.setState({ menuWidth: s(MENU) })
  const hero = [{ sliders: {} }]
  const screens = [
    { type: 'Movies', hero },
    { type: 'Movie', hero },
    { type: 'Series', hero: [null] },
  ]
  appStore.getState().setApplication({ screens, extrascreens: [{ type: 'Kids', hero }] } as AppDescriptor)
  const insets = await import('./contentInsets')
  const units = (size: number) => Math.round(size / s(1))
  return { ...insets, ...(await import('./contentWidth')), units }
}

test.each([
  ['Home', 'home'],
  ['Movies', 'home'],
  ['Kids', 'home'],
  ['Series', 'content'],
  ['Movie', 'details'],
  ['Trailer_Player', 'player'],
  ['Playlist Player', 'content'],
])('the category of the screen %s is %s', async (name, category) => {
  expect((await importFor('androidtv')).getScreenCategory(name)).toBe(category)
})

type Rail = { screenName?: string; isRailColored?: boolean }
test.each<[string, Rail, [box: number, firstTile: number]]>([
  ['androidtv', { screenName: 'Home' }, [0, MENU + 40]],
  ['androidtv', { screenName: 'Home', isRailColored: true }, [MENU + 40, 16]],
  ['androidtv', { screenName: 'Search', isRailColored: true }, [0, 0]],
  ['androidtv', {}, [0, MENU + 10]],
  ['android', { screenName: 'Home' }, [0, MENU + 10]],
  ['web', { screenName: 'Home' }, [MENU, 40]],
  ['web', { screenName: 'Home', isRailColored: true }, [MENU + 40, 16]],
  ['web', { screenName: 'Search', isRailColored: true }, [MENU, 10]],
])(
  'on %s, a rail with %o has these distances from its container and to its first tile: %o',
  async (platform, rail, expected) => {
    const { getRailLeftOffsets, units } = await importFor(platform)
    const { containerMarginLeft, listPaddingLeft } = getRailLeftOffsets({ isRailColored: false, ...rail })
    expect([units(containerMarginLeft), units(listPaddingLeft)]).toEqual(expected)
  },
)

test('the width of content excludes the menu and the insets', async () => {
  const { getContentWidth, getContentAreaWidth, getContentLeftOffset, units } = await importFor('androidtv')
  expect(units(getContentWidth('home'))).toBe(960 - MENU - 80)
  expect(units(getContentAreaWidth())).toBe(960 - MENU)
  expect(units(getContentLeftOffset('Home'))).toBe(MENU + 40)
})
