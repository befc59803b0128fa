// Keeps the television's home screen in step with the current profile, and follows what is opened there.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { isPlayerRoute } from '../../app/routes/routeNames'
import { ScreenNames } from '../../app/routes/screenNames'
import { epgStore } from '../../app/stores/epgStore'
import { profileStore } from '../../app/stores/profileStore'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { createVisibilityFilter } from '../../content/visibleItems'
import { homeScreen } from '../../host/homeScreen'
import { type LaunchParameters, launchStore } from '../service/launchIntent'
import type { HomeScreenType } from './homeScreenEntries'
import { parseLaunchParameters } from './launchParameters'
import { updateHomeScreen, watchedLists } from './updateHomeScreen'

/** Returns what ends it. */
export function startHomeScreenSync(): () => void {
  let shown: string | undefined
  let isSignedIn = false
  let passes = Promise.resolve()
  const follow = () => {
    const { currentProfile, allProfiles } = profileStore.getState()
    isSignedIn ||= allProfiles !== null
    // Between two profiles the rows of the last one stay; after a sign-out none do.
    if (!currentProfile.id && (allProfiles || !isSignedIn)) return
    const lists = watchedLists(currentProfile)
    const next = JSON.stringify([currentProfile.id, lists.map(({ entries }) => entries.map(({ _id }) => _id))])
    if (next === shown) return
    shown = next
    passes = passes.then(() => updateHomeScreen(lists)).catch(() => {})
  }
  const stops = [
    profileStore.subscribe(follow),
    // The choice of a profile goes on for a moment after it has become the current one.
    profileStore.subscribe(() => launchStore.getState().pending && setTimeout(launchPending)),
    homeScreen.onIntentChange(accept),
  ]
  follow()
  void homeScreen.getCurrentIntent().then(accept)
  return () => {
    for (const stop of stops) stop()
  }
}

function accept(launchParameters: string | null): void {
  if (launchParameters === null) return
  launchStore.setState({ pending: parseLaunchParameters(launchParameters) })
  launchPending()
}

function launchPending(): void {
  const { pending } = launchStore.getState()
  if (!pending || !profileStore.getState().currentProfile.id) return
  launchStore.setState({ pending: undefined })
  if (!open(pending)) Navigation.reset({ routes: [{ name: ScreenNames.Home }] })
}

/** False when the title is gone, or this profile may not see it. */
function open({ channelId, movieId, serieId, program }: LaunchParameters): boolean {
  const find = (type: HomeScreenType, id: string) => {
    const item = getContentAdapter(type).getFlatList().get(id)
    return item && createVisibilityFilter()(item) ? item : undefined
  }
  const openDetails = (type: 'Movies' | 'Series', id: string, navigation?: object) => {
    const item = find(type, id)
    if (!item) return false
    const adapter = getContentAdapter(type)
    adapter.setNavState({ item, ...navigation })
    Navigation.reset({ routes: [{ name: adapter.detailsRoute, params: { contentId: id } }] })
    return true
  }
  if (movieId && !channelId) return openDetails('Movies', movieId)
  if (serieId && !channelId) return openDetails('Series', serieId, { seasonCategoryIndex: 0 })

  const channel = channelId ? find('Channels', channelId) : undefined
  if (!channel) return false
  const adapter = getContentAdapter('Channels')
  const programList = guideOfChannel(epgStore.getState().epgTv, channel._id)?.epg ?? []
  const programIndex = program?.i ? programList.findIndex(({ i }) => String(i) === program.i) : -1
  const found = programList[programIndex]
  if (found) {
    adapter.playCatchup(channel, {
      startType: '',
      programIndex,
      program: found,
      programList,
      fromRecommendations: true,
    })
  } else adapter.play(channel, { fromRecommendations: true })
  return isPlayerRoute(Navigation.getCurrentRoute()?.name ?? '')
}
