// Casting to another device, which tests simulate.
import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

export type CastingKind = 'Chromecast' | 'Airplay'

export type CastMedia = {
  url: string
  type: string
  /** In seconds. */
  position: number
  /** 0 for a live stream or a programme that is still on air, and while the duration is unknown. */
  duration: number
  paused: boolean
}

type ReceiverEvent = 'playing' | 'pause' | 'time' | 'ended'

const controls = testSwitch('casting', {
  receivers: [] as CastingKind[],
  /** The media that the receiver plays. */
  shown: (): CastMedia | undefined => media && { ...media, position: positionNow() },
  /** Disconnects the receiver, as when it is switched off. */
  disconnect: (): void => setStatus(undefined),
})

const TICK_MS = 250

const statusListeners = createListeners<[]>()
const receiverListeners = createListeners<[ReceiverEvent]>()
let status: CastingKind | undefined
let media: CastMedia | undefined
let playsSince = 0
let ticking: ReturnType<typeof setInterval> | undefined

function positionNow(): number {
  if (!media) return 0
  const reached = media.position + (media.paused ? 0 : (Date.now() - playsSince) / 1000)
  return media.duration > 0 ? Math.min(reached, media.duration) : reached
}

function change(values: Partial<CastMedia>): void {
  if (!media) return
  media = { ...media, position: positionNow(), ...values }
  playsSince = Date.now()
}

function tick(): void {
  if (!media || media.paused) return
  receiverListeners.emit('time')
  if (media.duration === 0 || positionNow() < media.duration) return
  change({ paused: true })
  receiverListeners.emit('ended')
}

function setStatus(next: CastingKind | undefined): void {
  if (next === status) return
  status = next
  clearInterval(ticking)
  ticking = next && setInterval(tick, TICK_MS)
  // The listeners read the last position from `media`, so it isn't cleared yet.
  statusListeners.emit()
  if (!next) media = undefined
}

export const casting = {
  isAvailable: (kind: CastingKind): boolean => controls.receivers.includes(kind),
  status: () => status,
  /** Returns whether a receiver of this kind is connected. */
  start(kind: CastingKind): boolean {
    if (casting.isAvailable(kind)) setStatus(kind)
    return status === kind
  },
  stop: (): void => setStatus(undefined),
  onChange: statusListeners.add,
}

/** The receiver that is connected. */
export const castReceiver = {
  load(next: CastMedia): void {
    media = next
    playsSince = Date.now()
    receiverListeners.emit(next.paused ? 'pause' : 'playing')
  },
  /** Needed because casting may start before the duration is known. */
  setDuration: (duration: number): void => change({ duration }),
  play(): void {
    change({ paused: false })
    receiverListeners.emit('playing')
  },
  pause(): void {
    change({ paused: true })
    receiverListeners.emit('pause')
  },
  seek(position: number): void {
    change({ position })
    receiverListeners.emit('time')
  },
  position: positionNow,
  paused: (): boolean => media?.paused ?? true,
  onEvent: receiverListeners.add,
}
