import { useLayoutEffect, useRef } from 'react'
import { isHandheld } from '../../../base/app/device/platform'
import { useIsFullScreen } from '../../../base/app/layout/fullScreen'
import { type Style, View } from '../../../kit/focus/primitives'
import { attachVideoTo } from '../../../services/audio/audioCore'

/** In full screen, phones and tablets show the video in `PlayerUI`, over the player's page. */
export const useIsVideoFullScreen = (): boolean => useIsFullScreen() && isHandheld()

type Props = { style: Style; isFullScreen?: boolean }

/** Shows the playing unit's video without interrupting the audio. */
export function EpisodeVideo({ style, isFullScreen = false }: Props) {
  const container = useRef<HTMLDivElement>(null)
  const ownsVideo = useIsVideoFullScreen() === isFullScreen
  useLayoutEffect(() => (ownsVideo && container.current ? attachVideoTo(container.current) : undefined), [ownsVideo])
  return <View ref={container} testID="portal-audio-player-theoplayer-destination" pointerEvents="none" style={style} />
}
