// The application's event bus.
import type { ContentTypeConfig } from './items/contentTypes'

/** Events whose times are measured while a player starts. */
export type PlayerStartStep =
  | 'player_load_start'
  | 'ip_acquisition_start'
  | 'ip_acquisition_end'
  | 'player_token_acquisition'
  | 'player_drm_acquisition'
  | 'player_stream_params_acquisition_start'
  | 'player_stream_params_acquisition_end'
  | 'player_castoolavast'
  | 'player_loading_start_state'
  | 'player_watching_start'
  | 'player_watching_end'
  | 'player_recommendations_start'
  | 'player_recommendations_end'
  | 'player_start_loading'
  | 'loaded_data'
  | 'player_playing'

/** Positions are in seconds. */
type Events = Record<PlayerStartStep, [{ ts: number }]> & {
  routeChange: [{ route: string }]
  onPlayerTimeUpdate: [position: number]
  onAudioPlayerTimeUpdate: [position: number]
  onSeekPositionUpdate: [position: number]
  forcedPositionUpdate: [position: number]
  source_change: []
  track_change: []
  user_track_selection: [{ handle: object | null }]
  player_reload: []
  openAudioMiniPlayer: [{ type: NonNullable<ContentTypeConfig['audioType']> }]
}

type Handler = (payload: unknown) => void

const subscriptions = new Map<string, Map<string, Handler>>()

let subscriptionCount = 0

export const Event = {
  subscribe<Name extends keyof Events>(name: Name, handler: (...payload: Events[Name]) => void): () => void {
    if (!name) throw new Error('Event name cannot be empty or null')
    if (!handler) throw new Error('A callback must be registered for subscription')
    subscriptionCount += 1
    const key = String(subscriptionCount)
    const handlers = subscriptions.get(name) ?? new Map<string, Handler>()
    subscriptions.set(name, handlers.set(key, handler as Handler))
    return () => Event.destroy(name, key)
  },

  // A handler that throws, or that an earlier handler removed, ends the emission: later handlers aren't called.
  emit<Name extends keyof Events>(name: Name, ...payload: Events[Name]): true {
    if (!name) throw new Error('An event name is required for emission.')
    const handlers = subscriptions.get(name)
    if (!handlers) return true
    for (const key of [...handlers.keys()]) {
      const handler = handlers.get(key)
      if (!handler) break
      try {
        handler(payload[0] ?? {})
      } catch (error) {
        if (import.meta.env?.DEV) console.warn(`A handler of "${name}" failed`, error)
        break
      }
    }
    return true
  },

  destroy(name: string, key: string): void {
    subscriptions.get(name)?.delete(key)
  },
}
