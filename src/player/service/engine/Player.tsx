// The one component through which every screen plays a stream.
import { appStore } from '../../../app/stores/appStore'
import type { PlayerProps } from './playerProps'
import { TheoPlayer } from './TheoPlayer'

export type PlayerEngine = 'theo' | 'rn-video'

export function getDefaultPlayerEngine(): PlayerEngine {
  const { player } = appStore.getState().application
  return player === 'drovana' || player === 'quenvik' ? 'rn-video' : 'theo'
}

/** The second engine isn't built yet: the first one plays in its place. */
const ENGINES: Record<PlayerEngine, typeof TheoPlayer> = { theo: TheoPlayer, 'rn-video': TheoPlayer }

export function Player({ engine = getDefaultPlayerEngine(), ...props }: PlayerProps & { engine?: PlayerEngine }) {
  const Engine = ENGINES[engine]
  return <Engine {...props} />
}
