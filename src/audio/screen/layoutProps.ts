import type { PlayerDescriptor } from '../../schemas/descriptor/player'

/** What the route's screen gives each audio layout. */
export type AudioLayoutProps = { styling: PlayerDescriptor; requestLeave: () => void }
