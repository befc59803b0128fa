// Opens the page of a person, which depends on their kind, such as actor or host.
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { getTranslation } from '../../base/app/texts/texts'
import { cancelPendingMiniPlayerPresses } from '../content/playback/miniPlayerPress'

export type Person = { _id?: string; name?: string; image?: string; role?: string }
export type CastEntry = { name?: string; image?: string; photo?: string | null; role?: string; charname?: string }
type Source = string | null | undefined

export const SOURCE_LABEL_KEYS = new Map<Source, string>([
  ['actors', 'actor'],
  ['hosts', 'host'],
  ['artists', 'artist'],
  ['authors', 'author'],
  ['teachers', 'teacher'],
  ['athletes', 'athlete'],
])

/** `backendType` is the screen's type in the descriptor. Athletes have no page. */
const SOURCE_SCREEN = new Map<Source, { screenName: string; backendType: string }>([
  ['actors', { screenName: S.Actor, backendType: 'Actor Details' }],
  ['artists', { screenName: S.Artist, backendType: 'Artist Details' }],
  ['hosts', { screenName: S.Host, backendType: 'Host Details' }],
  ['teachers', { screenName: S.Teacher, backendType: 'Teacher Details' }],
  ['authors', { screenName: S.Author, backendType: 'Author Details' }],
])

const resolveContributorScreen = (source: Source) => SOURCE_SCREEN.get(source) ?? null

export const isContributorDetailScreen = (screenName: string): boolean =>
  [...SOURCE_SCREEN.values()].some(page => page.screenName === screenName)

export function getContributorSubtitle(source: Source): string {
  const key = SOURCE_LABEL_KEYS.get(source)
  return key ? getTranslation(key) : ''
}

export const getContributorTestIdPrefix = (source: Source): string =>
  `${SOURCE_SCREEN.has(source) ? SOURCE_LABEL_KEYS.get(source) : 'contributor'}_details`

export function isContributorScreenConfigured(source: Source): boolean {
  const page = resolveContributorScreen(source)
  const { screens = [] } = appStore.getState().application
  return page !== null && screens.some(screen => screen.type === page.backendType)
}

const isSamePerson = (one: Person, other: Person) =>
  one._id && other._id ? one._id === other._id : (one.name ?? '').trim() === (other.name ?? '').trim()

/** With `roleFromDetails`, the person's role is kept. */
export function openContributorScreen(
  person: Person,
  requestedSource?: Source,
  options?: { roleFromDetails?: boolean },
): void {
  const source = requestedSource || 'actors'
  const page = resolveContributorScreen(source)
  if (!page || !isContributorScreenConfigured(source) || !authStore.getState().profiled) return
  const { contributorNav: shown, setContributorNav } = contentStore.getState()
  const isOnPage = Navigation.getCurrentRoute()?.name === page.screenName && shown.source === source
  if (isOnPage && shown.item && isSamePerson(shown.item, person)) return

  cancelPendingMiniPlayerPresses()
  setContributorNav({ item: options?.roleFromDetails ? person : { ...person, role: undefined }, source })
  Navigation.push(page.screenName)
}

export function openActorFromCast(entry: CastEntry | undefined): void {
  if (!entry?.name) return
  const { name, image, photo, role, charname } = entry
  const person = { _id: '', name, image: image || photo || '', role: role || charname || undefined }
  openContributorScreen(person, 'actors', { roleFromDetails: true })
}
