import { useLayoutEffect, useRef } from 'react'
import { type Style, View } from '../../focus/primitives'
import { showPictureIn } from '../service/audioCore'

/** The picture of what plays fills this view for as long as it is drawn. The sound goes on without a break. */
export function AudioPicture({ style }: { style: Style }) {
  const place = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => (place.current ? showPictureIn(place.current) : undefined), [])
  return <View ref={place} testID="portal-audio-player-theoplayer-destination" pointerEvents="none" style={style} />
}
