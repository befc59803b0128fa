// Keeps the television's home screen in sync with the current profile, and opens what the viewer selects there.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { isPlayerRoute } from '../../../base/app/routes/routeNames'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { homeScreen } from '../../../base/host/homeScreen'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { createVisibilityFilter } from '../../content/visibleItems'
import { type LaunchParameters, launchStore } from '../launchIntent'
import type { LaunchableType } from './homeScreenEntries'
import { parseLaunchParameters } from './launchParameters'
import { updateTvHomeScreen, watchingsByType } from './updateTvHomeScreen'

/** Returns a function that stops the synchronisation. */
export function startTvHomeScreenSync(): () => void {
  let lastLists: string | undefined
  let isSignedIn = false
  let updates = Promise.resolve()
  const update = () => {
    const { currentProfile, allProfiles } = profileStore.getState()
    isSignedIn ||= allProfiles !== null
    // While another profile is being chosen, the entries of the previous one stay. A sign-out removes them.
    if (!currentProfile.id && (allProfiles || !isSignedIn)) return
    const lists = watchingsByType(currentProfile)
    const next = JSON.stringify([currentProfile.id, lists])
    if (next === lastLists) return
    lastLists = next
    updates = updates.then(() => updateTvHomeScreen(lists)).catch(() => {})
  }
  const unsubscribers = [
    profileStore.subscribe(update),
    // Deferred, because the selection of a profile continues after the profile has become the current one.
    profileStore.subscribe(() => launchStore.getState().pending && setTimeout(launchPending)),
    homeScreen.onIntentChange(handleLaunch),
  ]
  update()
  void homeScreen.getCurrentIntent().then(handleLaunch)
  return () => {
    for (const stop of unsubscribers) stop()
  }
}

function handleLaunch(launchParameters: string | null): void {
  if (launchParameters === null) return
  launchStore.setState({ pending: parseLaunchParameters(launchParameters) })
  launchPending()
}

function launchPending(): void {
  const { pending } = launchStore.getState()
  if (!pending || !profileStore.getState().currentProfile.id) return
  launchStore.setState({ pending: undefined })
  if (!openTitle(pending)) Navigation.reset({ routes: [{ name: ScreenNames.Home }] })
}

function openTitle({ channelId, movieId, serieId, program }: LaunchParameters): boolean {
  const find = (type: LaunchableType, id: string) => {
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
