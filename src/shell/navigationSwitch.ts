import { getContentAdapter } from '../app/items/contentAdapters'
import { Navigation } from '../app/routes/navigation'
import type { RouteParams } from '../app/routes/routeTree'
import { testSwitch } from '../host/testSwitch'

/** Lets a journey open a page without walking there. A page without switches offers nothing. */
export function offerNavigationSwitch(): void {
  testSwitch('navigation', {
    open: (name: string) => Navigation.navigate(name),
    /** With `state`, what a press would have written into the navigation state of the page's type. */
    push(name: string, params?: RouteParams, state?: object) {
      if (state) getContentAdapter(name).setNavState(state)
      Navigation.push(name, params)
    },
    startAt: (name: string) => Navigation.reset({ routes: [{ name }] }),
    /** Plays a channel's programme by its place in today's guide. */
    catchUp(channelId: string, programIndex: number) {
      const channels = getContentAdapter('Channels')
      const channel = channels.getFlatList().get(channelId)
      if (channel) channels.playCatchup(channel, { programIndex })
    },
  })
}
