import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'

/** The props of every audio layout. */
export type AudioLayoutProps = { styling: PlayerDescriptor; requestLeave: () => void }
