import { type ReactNode, useMemo } from 'react'
import { PlaylistEmptyArt } from '../../../elements/playlists/grid/PlaylistEmptyArt'
import { Image } from '../../../kit/components/images/Image'
import { type Style, View } from '../../../kit/focus/primitives'
import type { PlaylistPageState } from './PlaylistControls'
import { deriveCovers } from './playlistRows'

type Props = Pick<PlaylistPageState, 'entries'> & {
  width: number
  height: number
  /** Size of the icon that is shown if there is no cover. */
  iconSize: number
  testID?: string
  style?: Style
  /** Rendered over the covers. */
  children?: ReactNode
}

/** A single cover fills the box; if there are several, each takes a quarter. */
export function PlaylistCovers({ entries, width, height, iconSize, testID, style, children }: Props) {
  const covers = useMemo(
    () => deriveCovers(entries, 4, { width: width / 2, height: height / 2 }),
    [entries, width, height],
  )
  const coverSize = covers.length === 1 ? { width, height } : { width: width / 2, height: height / 2 }
  return (
    <View
      testID={testID}
      style={[
        {
          flexDirection: 'row',
          flexWrap: 'wrap',
          height,
          overflow: 'hidden',
          backgroundColor: 'rgba(255,255,255,0.06)',
        },
        style,
      ]}
    >
      {covers.length === 0 && <PlaylistEmptyArt width={width} height={height} iconSize={iconSize} />}
      {covers.map(uri => (
        <Image key={uri} uri={uri} contentFit="cover" style={coverSize} />
      ))}
      {children}
    </View>
  )
}
