// The layer that plays a page's trailer, as a preview or in full.
import type { ReactNode } from 'react'
import { type Style, StyleSheet, View } from '../../../kit/focus/primitives'
import { Player } from '../../../services/player/engine/Player'
import { FullTrailerLayer, type FullTrailerProps } from './FullTrailerLayer'
import { isPreviewTrailerVisible } from './session'
import { useTrailerContext } from './TrailerProvider'
import './trailer.css'

/** Duration of the page's fade-out when its full trailer starts. */
export const PAGE_FADE_MS = 700

export function TrailerOverlay(props: FullTrailerProps) {
  const trailer = useTrailerContext()
  const stream = trailer.store(state => state.stream)
  const isFullTrailer = trailer.store(state => state.watchTrailer)
  const isVisible = trailer.store(isPreviewTrailerVisible) || isFullTrailer
  if (!stream) return null
  return (
    <View
      testID="trailer_overlay"
      className={isVisible ? 'trailer-picture trailer-shows' : 'trailer-picture'}
      style={StyleSheet.absoluteFill}
    >
      <Player
        isolated
        audioDisabled={!isFullTrailer}
        stream={stream}
        handle={trailer.playerHandle}
        onReady={trailer.onPlayerReady}
        onEnd={trailer.onTrailerEnd}
        onError={trailer.onTrailerError}
      />
      {isFullTrailer && <FullTrailerLayer {...props} />}
    </View>
  )
}

/** Fades out its children while the full trailer plays, without rendering them again. */
export function FadeDuringTrailer({ children, ...view }: { style: Style; testID?: string; children: ReactNode }) {
  const isFullTrailer = useTrailerContext().store(state => state.watchTrailer)
  return (
    <View {...view} className={isFullTrailer ? 'trailer-page trailer-plays' : 'trailer-page'}>
      {children}
    </View>
  )
}
