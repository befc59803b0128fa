import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'

export type AudioLayoutProps = { styling: PlayerDescriptor; requestLeave: () => void }
