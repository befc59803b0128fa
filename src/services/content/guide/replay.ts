// Determines whether a channel's programmes can be watched from their start.
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { type AppState, appStore } from '../../../base/app/stores/appStore'
import type { EpgProgram } from '../../../base/schemas/epg'

type Channel = { interactivetv?: { catchuptv_enabled?: unknown; pausetv_enabled?: unknown } } | null | undefined

type Subscriber = Pick<AppState, 'product'>

/** Whether a channel's programmes can be watched after they have ended. */
export const offersReplay = (channel: Channel, { product }: Subscriber = appStore.getState()): boolean =>
  Boolean(product?.services?.catchuptv && channel?.interactivetv?.catchuptv_enabled)

/** Whether the programme on air can be watched from its start. */
export const offersRestart = (channel: Channel, { product }: Subscriber = appStore.getState()): boolean =>
  Boolean(product?.services?.catchuptv && channel?.interactivetv?.pausetv_enabled)

export const isProgramReplayable = (channel: Channel, { e }: Pick<EpgProgram, 'e'>): boolean =>
  offersReplay(channel) || (offersRestart(channel) && serviceTimeSeconds() < Number(e))
