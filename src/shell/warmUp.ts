// Fetches the details page, the video player and its library while the viewer is reading: that halves the first start.
// Never before Home, and never while keys are being pressed: reading the library stops a television for a moment.
import { Event } from '../app/event'
import { isMenuRoute } from '../app/routes/routeNames'
import { ScreenNames } from '../app/routes/screenNames'
import { onKey } from '../host/input/keys'
import { DetailsMiracle, PlayerSelector } from './layouts'

const QUIET_MS = 2500

async function warmUp(): Promise<void> {
  DetailsMiracle.preload()
  const { warmUpPlayback } = await import('../player/service/media/spareCore')
  PlayerSelector.preload()
  warmUpPlayback()
}

export function warmUpWhenIdle(): void {
  let hasSeenHome = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function wait(): void {
    clearTimeout(timer)
    timer = setTimeout(() => {
      timer = undefined
      warmUp().catch(() => {})
    }, QUIET_MS)
  }

  // Each player uses up what was prepared, so every page after it prepares again.
  Event.subscribe('routeChange', ({ route }: { route: string }) => {
    hasSeenHome ||= route === ScreenNames.Home
    clearTimeout(timer)
    timer = undefined
    if (hasSeenHome && isMenuRoute(route)) wait()
  })
  onKey(() => timer === undefined || wait())
}
