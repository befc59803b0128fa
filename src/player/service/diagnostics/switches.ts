// What a developer wants to see of playback, by the record `debug` of the page's config.js. Everything is off without it.
import { pageGlobal } from '../../../host/page'

type Switches = {
  /** Lines about position, buffer and quality in the console. */
  playback?: boolean
  /** Lines about addresses and licences, without their secrets. */
  drm?: boolean
  /** A chart of each start over the player. */
  startTimes?: boolean
}

export const debugSwitches = (): Switches => (pageGlobal('debug') as Switches | undefined) ?? {}
