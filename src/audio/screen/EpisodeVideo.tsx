import { useLayoutEffect, useRef } from 'react'
import { isHandheld } from '../../app/device/platform'
import { useFullScreen } from '../../app/layout/fullScreen'
import { type Style, View } from '../../focus/primitives'
import { attachVideoTo } from '../service/audioCore'

/** On the whole screen, a phone or a tablet shows the picture alone. A browser's page stays as it is. */
export const useIsVideoFullScreen = (): boolean => useFullScreen() && isHandheld()

type Props = { style: Style; isAlone?: boolean }

/** The picture of what plays fills this view for as long as it is drawn. The sound goes on without a break. */
export function EpisodeVideo({ style, isAlone = false }: Props) {
  const place = useRef<HTMLDivElement>(null)
  const isHere = useIsVideoFullScreen() === isAlone
  useLayoutEffect(() => (isHere && place.current ? attachVideoTo(place.current) : undefined), [isHere])
  return <View ref={place} testID="portal-audio-player-theoplayer-destination" pointerEvents="none" style={style} />
}
