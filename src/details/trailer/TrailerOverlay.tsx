// The layer in which a page shows its trailer: over the backdrop, and under all that `FadeDuringTrailer`.
import type { ReactNode } from 'react'
import { type Style, StyleSheet, View } from '../../focus/primitives'
import { Player } from '../../player/service/engine/Player'
import { FullTrailerLayer, type FullTrailerProps } from './FullTrailerLayer'
import { useTrailerContext } from './TrailerProvider'
import { isPreviewTrailerVisible } from './trailerSession'
import './trailer.css'

/** How long a page takes to give way to its trailer. */
export const PAGE_FADE_MS = 700

export function TrailerOverlay(props: FullTrailerProps) {
  const run = useTrailerContext()
  const stream = run.store(state => state.stream)
  const isWatched = run.store(state => state.watchTrailer)
  const isVisible = run.store(isPreviewTrailerVisible) || isWatched
  if (!stream) return null
  return (
    <View
      testID="trailer_overlay"
      className={isVisible ? 'trailer-picture trailer-shows' : 'trailer-picture'}
      style={StyleSheet.absoluteFill}
    >
      <Player
        isolated
        audioDisabled={!isWatched}
        stream={stream}
        handle={run.playerHandle}
        onReady={run.onPlayerReady}
        onEnd={run.onTrailerEnd}
        onError={run.onTrailerError}
      />
      {isWatched && <FullTrailerLayer {...props} />}
    </View>
  )
}

/** What it holds isn't drawn again for the fade. */
export function FadeDuringTrailer({ children, ...view }: { style: Style; testID?: string; children: ReactNode }) {
  const isWatched = useTrailerContext().store(state => state.watchTrailer)
  return (
    <View {...view} className={isWatched ? 'trailer-page trailer-plays' : 'trailer-page'}>
      {children}
    </View>
  )
}
