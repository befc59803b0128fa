import { findContentAdapter, getContentAdapter } from '../app/items/contentAdapters'
import { Navigation } from '../app/routes/navigation'
import type { RouteParams } from '../app/routes/routeTree'
import { appStore } from '../app/stores/appStore'
import { contentStore } from '../app/stores/contentStore'
import { playerStore } from '../app/stores/playerStore'
import { testSwitch } from '../host/testSwitch'
import { isMenuAvailable } from '../menus/service/availability'
import { coerceDescriptor } from '../schemas/coerceDescriptor'
import type { ScreenDescriptor } from '../schemas/descriptor'

/** Lets a journey open a page without walking there. A page without switches offers nothing. */
export function exposeNavigationToTests(): void {
  const itemOf = (type: string, id: string) => getContentAdapter(type).getFlatList().get(id)!
  testSwitch('navigation', {
    open: (name: string) => Navigation.navigate(name),
    /** With `state`, what a press would have written into the navigation state of the page's type. */
    push(name: string, params?: RouteParams, state?: object) {
      if (state) getContentAdapter(name).setNavState(state)
      Navigation.push(name, params)
    },
    startAt: (name: string) => Navigation.reset({ routes: [{ name }] }),
    /** As the presses on a title's tile do. */
    showTitle: (type: string, id: string) => getContentAdapter(type).navigateToDetails(itemOf(type, id)),
    playTitle: (type: string, id: string) => getContentAdapter(type).play(itemOf(type, id)),
    /** Plays a channel's programme by its place in today's guide. */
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
    /** Whether this device has the section that a page belongs to. */
    has: (name: string) => isMenuAvailable(findContentAdapter(name)?.type ?? name),
    /** Puts a screen into the place of the operator's own of that type. */
    describe(screen: ScreenDescriptor) {
      const { application } = appStore.getState()
      const { screens = [] } = coerceDescriptor({ screens: [screen] })
      appStore.setState({ application: { ...application, screens: [...screens, ...(application.screens ?? [])] } })
    },
  })
}
