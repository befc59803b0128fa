// The lower part of the landscape player: what is playing, the seek bar and the buttons.
import { useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import type { AudioPlayerType } from '../../../services/audio/types'
import { aspectFor } from '../../../services/content/catalogue/audioImages'
import { PlayerText } from '../../player/PlayerText'
import { ProgressBarsAudio } from '../controls/ProgressBarsAudio'
import { useImageAspect } from '../lists/useImageAspect'
import type { NowPlayingData } from '../screen/nowPlayingData'
import type { AudioUIState } from '../screen/useAudioUI'
import { AudioButtonRow } from './AudioButtonRow'
import { type NextOrPrevious, NextPreviousInfo } from './NextPreviousInfo'
import { songListInset } from './SongList'

type Props = { type: AudioPlayerType; player: AudioUIState; styling: PlayerDescriptor }

/**
 * Pins its content to the bottom edge and connects the button row with the preview: the row
 * reports the focused side, and the matching record appears next to the current title. Nothing is
 * previewed while the song list takes up room or there is no record for that side.
 */
export function LandscapeControls({ type, player, styling }: Props) {
  const { data } = player.sharedValues
  // Undefined while neither button has the focus. The setter is passed on directly because its
  // identity never changes; a new function on each render would make the effect in
  // `AudioButtonRow` clear the preview every time.
  const [side, setSide] = useState<NextOrPrevious>()
  // While seek thumbnails are visible, the title block and the preview give way to them.
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  // Any inset other than 0 also lets the title use the full width instead of 70%, as no preview
  // stands beside it then.
  const marginRight = songListInset(player)
  // Without a focused side this picks the previous record, which has no effect because the preview
  // below also checks `side`. With an inset the value is false.
  const record = !marginRight && (side === 'next' ? player.nextInfo : player.previousInfo)
  return (
    <View
      testID="audio_landscape_view_container_11"
      pointerEvents="box-none"
      style={{
        position: 'absolute',
        right: player.horizontalMargin,
        bottom: s(isTV() ? OVERSCAN.vertical : 5),
        left: player.horizontalMargin,
      }}
    >
      {data && !thumbnailsVisible && (
        <View
          testID="audio_landscape_image_container"
          pointerEvents="none"
          style={{
            flexDirection: 'row',
            alignItems: 'flex-end',
            gap: s(20),
            marginRight,
            marginBottom: s(8),
          }}
        >
          <NowPlaying data={data} textWidth={marginRight ? '100%' : '70%'} />
          {side && record && <NextPreviousInfo type={type} side={side} record={record} />}
        </View>
      )}
      <ProgressBarsAudio
        timePosition="right"
        allowThumbnails={player.mode === 'video'}
        resetControlsTimeout={player.resetControlsTimeout}
      />
      <AudioButtonRow type={type} player={player} styling={styling} onPeek={setSide} />
    </View>
  )
}

type NowPlayingProps = { data: NowPlayingData; textWidth: string }

/**
 * The text column has `minWidth: 0`, without which a long title couldn't shrink below its content
 * and would push out of the row.
 */
function NowPlaying({ data, textWidth }: NowPlayingProps) {
  const { image, imageShape, genres, title, subTitle } = data
  // The shape supplies the ratio to fall back on, and the image's load event is handed to the
  // hook. The image is the reset key, so that a ratio doesn't carry over to the next cover.
  const { ratio, onLoad } = useImageAspect({ resetKey: image, fallbackRatio: aspectFor(imageShape) })
  // The theme may lack a radius or give it as a string. `Number(radius) || 0` turns '8' into 8 and
  // a missing value into 0.
  const radius = useAppStore(state => state.application.theme?.images?.radius)
  const edge = s(100)
  // A poster has a fixed height, other shapes a fixed width. With an edge of 100, a ratio of 2
  // gives 100 by 50 and a ratio of 1 gives 100 by 100. A poster uses the ratio of its shape alone,
  // so it keeps its size when the image loads.
  const size =
    imageShape === 'poster'
      ? { width: Math.round(edge * aspectFor('poster')), height: edge }
      : { width: edge, height: Math.round(edge / ratio) }
  return (
    <View
      testID="audio_landscape_image_info_container"
      style={{ flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: s(16) }}
    >
      {image && (
        <Image
          uri={image}
          testID="audio_landscape_image"
          style={{ ...size, borderRadius: Number(radius) || 0 }}
          onLoad={onLoad}
        />
      )}
      <View testID="audio_landscape_title_container" style={{ flex: 1, minWidth: 0, gap: s(4) }}>
        <View style={{ flexDirection: 'row', gap: s(8), marginBottom: s(4), overflow: 'hidden' }}>
          {genres.map(genre => (
            <GenreBox key={genre} genre={genre} />
          ))}
        </View>
        <PlayerText
          testID="audio_landscape_text_label_9"
          size="text-xl"
          bold
          numberOfLines={2}
          style={{ maxWidth: textWidth }}
        >
          {title}
        </PlayerText>
        <PlayerText
          testID="audio_landscape_text_label_10"
          size="text-base"
          numberOfLines={2}
          style={{ maxWidth: textWidth }}
        >
          {subTitle}
        </PlayerText>
      </View>
    </View>
  )
}

/**
 * The height is fixed and the text limited to one line, so every box in the row lines up. Boxes
 * that don't fit are clipped by the row. Each genre is also its React key, so the list must not
 * repeat one.
 */
const GenreBox = ({ genre }: { genre: string }) => (
  <View
    testID="audio_landscape_view_container_6"
    style={{
      height: s(20),
      justifyContent: 'center',
      paddingHorizontal: s(8),
      borderRadius: s(4),
      backgroundColor: 'rgba(255, 255, 255, 0.2)',
    }}
  >
    <PlayerText testID="audio_landscape_text_label_11" size="text-xs" numberOfLines={1}>
      {genre}
    </PlayerText>
  </View>
)
