// The thumbnails above the seek bar, around the previewed position.
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { Event } from '../../../../base/app/event'
import { s } from '../../../../base/app/layout/sizes'
import { playerStore } from '../../../../base/app/stores/playerStore'
import { Image } from '../../../../kit/components/images/Image'
import { View } from '../../../../kit/focus/primitives'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { isThumbnailTrack } from '../../../../services/player/engine/tracks'
import { checkThumbnailUsability, getCueIndexAtTime, getThumbnailImageForCue, type Thumbnail } from './thumbnails'

/**
 * Distances, in cues, from the previewed one. The length also divides the width of the row, so
 * another offset makes the frames smaller.
 */
const OFFSETS = [-2, -1, 0, 1, 2]

/**
 * Undefined without a thumbnail track, its URL or cues, or if the device can't use the images. The
 * row is then empty and the subtitles aren't hidden.
 */
function usableTrack(handle: PlayerHandle | null) {
  const { cues, src } = handle?.getTextTracks().find(isThumbnailTrack) ?? {}
  return src && cues?.length && checkThumbnailUsability(cues) ? { cues, src } : undefined
}

export function MultiThumbnailView({
  playerHandle,
  time,
}: {
  playerHandle: RefObject<PlayerHandle | null>
  time: number
}) {
  const [track, setTrack] = useState(() => usableTrack(playerHandle.current))
  // A new value in the ref doesn't render the component, so the track is read at mount and again
  // on this event.
  useEffect(() => Event.subscribe('track_change', () => setTrack(usableTrack(playerHandle.current))), [playerHandle])
  useEffect(() => {
    // `useRaisedSubtitles` hides the subtitles while this is set. The cleanup resets it when the
    // preview ends and this view unmounts.
    playerStore.setState({ thumbnailsVisible: track !== undefined })
    return () => playerStore.setState({ thumbnailsVisible: false })
  }, [track])

  const row = useRef<HTMLDivElement>(null)
  const [width, setWidth] = useState(0)
  // The width is 0 in the first render. A layout effect measures the row before the browser
  // paints, so frames of that size aren't seen.
  useLayoutEffect(() => setWidth(row.current?.offsetWidth ?? 0), [])

  const index = track && getCueIndexAtTime(track.cues, time)
  return (
    <View
      ref={row}
      pointerEvents="none"
      style={{
        position: 'absolute',
        bottom: '100%',
        width: '100%',
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'space-between',
        marginBottom: s(8),
      }}
    >
      {track &&
        OFFSETS.map(offset => {
          // Near either end this reads outside the array and gives undefined: at index 0, the
          // offsets -2 and -1 have no cue.
          const cue = track.cues[index! + offset]
          // Four frames of 0.9 shares and one of 1.1 take 4.7 of the 5 shares; `space-between`
          // turns the rest into gaps. A row of 1000 px has frames of 180 and 220 px, with four
          // gaps of 15 px.
          const size = (width / OFFSETS.length) * (offset === 0 ? 1.1 : 0.9)
          const thumbnail = cue && getThumbnailImageForCue(cue, track.src)
          // The empty view keeps its place, so the current thumbnail stays in the middle.
          if (!thumbnail) return <View key={offset} style={{ width: size }} />
          return <ThumbnailFrame key={offset} {...thumbnail} size={size} isCurrent={offset === 0} />
        })}
    </View>
  )
}

function ThumbnailFrame({ url, tile, size, isCurrent }: Thumbnail & { size: number; isCurrent: boolean }) {
  const borderWidth = s(isCurrent ? 3 : 1)
  const inner = size - 2 * borderWidth
  const frame = {
    borderWidth,
    borderColor: isCurrent ? '#fff' : '#999',
    borderRadius: s(5),
    backgroundColor: '#000000',
  }
  // `size` includes the border, so the ratio applies to the inner width only. With a size of 206
  // and a border of 3, a tile of 160 by 90 gets a height of 200 * 90 / 160 + 6 = 118.5.
  const height = inner * (tile ? tile.h / tile.w : 9 / 16) + 2 * borderWidth
  return (
    <View testID="player_thumbnail" style={{ ...frame, width: size, height, overflow: 'hidden' }}>
      {tile ? (
        // The tile is cut out at the sheet's original scale and then scaled as a whole: scaling the background itself
        // would require the size of the sheet.
        <View
          style={{
            position: 'absolute',
            width: tile.w,
            height: tile.h,
            background: `url(${JSON.stringify(url)}) ${-tile.x}px ${-tile.y}px no-repeat`,
            transformOrigin: '0 0',
            transform: `scale(${inner / tile.w})`,
          }}
        />
      ) : (
        <Image uri={url} contentFit="contain" style={{ width: '100%', height: '100%' }} />
      )}
    </View>
  )
}
