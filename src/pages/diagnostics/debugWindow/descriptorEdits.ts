// The changes that a tester can make to the descriptor.
import type { NavigatorType } from '../../../base/app/routes/navigatorTypes'
import type { AppDescriptor, ScreenDescriptor } from '../../../base/schemas/descriptor'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import { isLinkedToHero } from '../../../elements/rails/linked/linkRails'

type Look = 'Sleek' | 'Normal'

/** `entry`: the key of this device's entry in `navigators`. */
export const updateNavigatorType = (
  descriptor: AppDescriptor,
  entry: keyof NonNullable<AppDescriptor['navigators']>,
  type: NavigatorType,
): AppDescriptor =>
  ({
    ...descriptor,
    navigators: { ...descriptor.navigators, [entry]: { ...descriptor.navigators?.[entry], type } },
  }) as AppDescriptor

function changeScreens(descriptor: AppDescriptor, change: (screen: ScreenDescriptor) => object): AppDescriptor {
  return { ...descriptor, screens: descriptor.screens?.map(change) } as AppDescriptor
}

const firstOf = ({ screens }: AppDescriptor, type: string) => screens?.find(screen => screen.type === type)

const firstEntryOf = (screen: ScreenDescriptor | undefined) => Object.entries(screen?.hero?.[0] ?? {})[0]

/** Changes the kind of the screen's first hero element. */
const withHeroKey = (screen: ScreenDescriptor, key: string, value: unknown) => ({
  ...screen,
  hero: [{ [key]: value }, ...(screen.hero ?? []).slice(1)],
})

/** Changes Home's first hero element to the kind `singles`. */
export function updateHeroType(descriptor: AppDescriptor): AppDescriptor {
  const home = firstOf(descriptor, 'Home')
  const entry = firstEntryOf(home)
  return entry
    ? changeScreens(descriptor, screen => (screen === home ? withHeroKey(screen, 'singles', entry[1]) : screen))
    : descriptor
}

export const heroTypeOf = (descriptor: AppDescriptor) =>
  firstEntryOf(firstOf(descriptor, 'Home'))?.[0] === 'singles' ? 'Single' : undefined

const DETAILS_KEY_BY_LOOK = { Sleek: 'details_sleek', Normal: 'details_top' }
const DETAILS_KEYS = ['details_miracle', ...Object.values(DETAILS_KEY_BY_LOOK)]

/** Changes the look of the details pages whose first hero element is one of `DETAILS_KEYS`. */
export const updateDetailsType = (descriptor: AppDescriptor, type: Look): AppDescriptor =>
  changeScreens(descriptor, screen => {
    const [key = '', value] = firstEntryOf(screen) ?? []
    return screen.type !== 'Home' && DETAILS_KEYS.includes(key)
      ? withHeroKey(screen, DETAILS_KEY_BY_LOOK[type], value)
      : screen
  })

export function detailsTypeOf({ screens }: AppDescriptor): Look | undefined {
  const keys = (screens ?? []).flatMap(screen => firstEntryOf(screen)?.[0] ?? [])
  const key = keys.find(name => DETAILS_KEYS.includes(name))
  return key === DETAILS_KEY_BY_LOOK.Sleek ? 'Sleek' : key === DETAILS_KEY_BY_LOOK.Normal ? 'Normal' : undefined
}

const PLAYER_TYPE_BY_LOOK = { Sleek: 'Video Player Sleek', Normal: 'Video Player Standard' }
const VIDEO_PLAYER = 'player_video'
const PLAYER_SCREEN = 'Video Player'
/** The player of the viewer's own playlists keeps its look. */
const PLAYLIST_SCREEN = 'Playlist Player'

export function updatePlayerType(descriptor: AppDescriptor, type: Look): AppDescriptor {
  const changed = changeScreens(descriptor, screen => {
    if (screen.type === PLAYLIST_SCREEN) return screen
    return { ...screen, content: screen.content?.map(element => withPlayerType(element, PLAYER_TYPE_BY_LOOK[type])) }
  })
  const playerScreen = firstOf(changed, PLAYER_SCREEN)
  const screens = changed.screens ?? []
  if (type === 'Normal') return { ...changed, screens: screens.filter(screen => screen !== playerScreen) }
  if (playerScreen) return changed
  const added = { type: PLAYER_SCREEN, content: [{ kind: VIDEO_PLAYER, styling: { type: PLAYER_TYPE_BY_LOOK.Sleek } }] }
  return { ...changed, screens: [...screens, added] }
}

const withPlayerType = (element: ScreenElement, type: string): ScreenElement =>
  element.kind === VIDEO_PLAYER ? { ...element, styling: { ...element.styling, type } } : element

export function playerTypeOf({ screens }: AppDescriptor): Look {
  const isSleek = ({ kind, styling }: ScreenElement) =>
    kind === VIDEO_PLAYER && styling.type === PLAYER_TYPE_BY_LOOK.Sleek
  return screens?.some(({ type, content }) => type !== PLAYLIST_SCREEN && content?.some(isSleek)) ? 'Sleek' : 'Normal'
}

const linkToHeroRails: readonly string[] = [
  'rectangle_rails',
  'square_rails',
  'top10_rails',
  'genre_rails',
  'round_rails',
  'widescreen_rails',
  'player_rails',
  'long_rails',
  'morphing_rails',
]

/** Whether a tester can link the element to the hero. */
const isLinkable = ({ kind, styling }: ScreenElement) => linkToHeroRails.includes(kind) && styling.content !== undefined

export function updateLinkToHero(descriptor: AppDescriptor, value: boolean): AppDescriptor {
  const home = firstOf(descriptor, 'Home')
  const link = (element: ScreenElement): ScreenElement => {
    const { kind, styling } = element
    if (!isLinkable(element)) return element
    return { kind, styling: { ...styling, content: { ...styling.content, link_to_hero: value } } }
  }
  return changeScreens(descriptor, screen =>
    screen === home ? { ...screen, content: screen.content?.map(link) } : screen,
  )
}

export const hasRailsLinkedToHero = (descriptor: AppDescriptor): boolean =>
  firstOf(descriptor, 'Home')?.content?.some(element => isLinkable(element) && isLinkedToHero(element.styling)) === true
