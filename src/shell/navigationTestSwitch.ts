import { findContentAdapter, getContentAdapter } from '../base/app/items/contentAdapters'
import { Navigation } from '../base/app/routes/navigation'
import type { RouteParams } from '../base/app/routes/routeTree'
import { appStore } from '../base/app/stores/appStore'
import { contentStore } from '../base/app/stores/contentStore'
import { playerStore } from '../base/app/stores/playerStore'
import { testSwitch } from '../base/host/testSwitch'
import { coerceDescriptor } from '../base/schemas/coerceDescriptor'
import { isMenuAvailable } from '../services/menus/availability'

/** Lets end-to-end tests open pages directly. */
export function exposeNavigationToTests(): void {
  const itemOf = (type: string, id: string) => getContentAdapter(type).getFlatList().get(id)!
  testSwitch('navigation', {
    open: (name: string) => Navigation.navigate(name),
    /** `state`: fields that a press would set in the navigation state of the page's content type. */
    push(name: string, params?: RouteParams, state?: object) {
      if (state) getContentAdapter(name).setNavState(state)
      Navigation.push(name, params)
    },
    startAt: (name: string) => Navigation.reset({ routes: [{ name }] }),
    showTitle: (type: string, id: string) => getContentAdapter(type).navigateToDetails(itemOf(type, id)),
    playTitle: (type: string, id: string) => getContentAdapter(type).play(itemOf(type, id)),
    /** Plays a programme of a channel by its index in today's guide. */
    catchUp(channelId: string, programIndex: number) {
      const channels = getContentAdapter('Channels')
      const channel = channels.getFlatList().get(channelId)
      if (channel) channels.playCatchup(channel, { programIndex })
    },
    showPerson(page: string, source: string, name: string) {
      contentStore.getState().setContributorNav({ item: { name }, source })
      Navigation.push(page)
    },
    showTrailer(url: string) {
      playerStore.getState().setTrailerScreenSource({ url })
      Navigation.push('Trailer_Player')
    },
    /** Whether the viewer may use the page's menu, provided that the operator has it. */
    has: (name: string) => isMenuAvailable(findContentAdapter(name)?.type ?? name),
    /** Replaces the operator's screen of the same type. */
    describe(screen: object) {
      const { application } = appStore.getState()
      const { screens = [] } = coerceDescriptor({ screens: [screen] })
      appStore.setState({ application: { ...application, screens: [...screens, ...(application.screens ?? [])] } })
    },
  })
}
