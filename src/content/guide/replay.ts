// Whether a channel's programmes may be seen from their start. The subscription and the channel both have to allow it.
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { type AppState, appStore } from '../../app/stores/appStore'
import type { EpgProgram } from '../../schemas/epg'

type Channel = { interactivetv?: { catchuptv_enabled?: unknown; pausetv_enabled?: unknown } } | null | undefined

type Subscriber = Pick<AppState, 'product'>

/** What has ended. */
export const offersReplay = (channel: Channel, { product }: Subscriber = appStore.getState()): boolean =>
  Boolean(product?.services?.catchuptv && channel?.interactivetv?.catchuptv_enabled)

/** What is on air: the channel can be paused. */
export const offersRestart = (channel: Channel, { product }: Subscriber = appStore.getState()): boolean =>
  Boolean(product?.services?.catchuptv && channel?.interactivetv?.pausetv_enabled)

export const isProgramReplayable = (channel: Channel, { e }: Pick<EpgProgram, 'e'>): boolean =>
  offersReplay(channel) || (offersRestart(channel) && serviceTimeSeconds() < Number(e))
