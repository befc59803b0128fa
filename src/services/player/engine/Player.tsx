// Plays a video stream, by default with the engine that the descriptor names.
import { appStore } from '../../../base/app/stores/appStore'
import type { PlayerEngine } from './engineAdapter'
import type { PlayerProps } from './playerProps'
import { RNVideoPlayer } from './RNVideoPlayer'
import { TheoPlayer } from './TheoPlayer'

export function getDefaultPlayerEngine(): PlayerEngine {
  const { player } = appStore.getState().application
  return player === 'drovana' || player === 'quenvik' ? 'rn-video' : 'theo'
}

const ENGINES: Record<PlayerEngine, typeof TheoPlayer> = { theo: TheoPlayer, 'rn-video': RNVideoPlayer }

export function Player({ engine = getDefaultPlayerEngine(), ...props }: PlayerProps & { engine?: PlayerEngine }) {
  const Engine = ENGINES[engine]
  return <Engine {...props} />
}
