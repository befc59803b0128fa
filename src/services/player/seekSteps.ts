// The number of seconds by which keys and the players' buttons seek.
import { LONG_SEEK_INTERVAL_MS } from '../../base/app/constants'
import { appStore } from '../../base/app/stores/appStore'
import { playerStore } from '../../base/app/stores/playerStore'

const DEFAULT_SEEK_SECONDS = 60
export const SEEK_BAR_STEP_SECONDS = 10

const seekSetting = (name: 'forward_value' | 'rewind_value') =>
  Math.abs(Number(appStore.getState().application.settings?.[name])) || DEFAULT_SEEK_SECONDS
export const getForwardSeekValue = (): number => seekSetting('forward_value')
export const getRewindSeekValue = (): number => seekSetting('rewind_value')

/** While a key is held, its steps grow up to a minute. */
const longSeekStep = (tick: number): number => (tick <= 20 ? SEEK_BAR_STEP_SECONDS : tick <= 40 ? 30 : 60)

/** `onStep` gets negative seconds to seek backwards. */
export function createLongSeek(onStep: (seconds: number) => void) {
  let timer: ReturnType<typeof setInterval> | undefined

  function stopLongSeek(): void {
    if (timer === undefined) return
    clearInterval(timer)
    timer = undefined
    playerStore.setState({ playerIsLongSeeking: false })
  }

  function startLongSeek(direction: 1 | -1): void {
    stopLongSeek()
    playerStore.setState({ playerIsLongSeeking: true })
    let tick = 0
    timer = setInterval(() => onStep(direction * longSeekStep(++tick)), LONG_SEEK_INTERVAL_MS)
  }

  return { startLongSeek, stopLongSeek }
}
