// A tile with its rank, which overlaps the artwork.
import { testID } from '../../../base/app/testId'
import { View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { RecordingStatusBadge } from '../layers/RecordingBadge'
import { TileArtwork } from '../layers/TileArtwork'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { useTile } from '../useTile'
import { RankNumber } from './RankNumber'
import { rankGeometry } from './rank'

/** Keeps the number in front of the artwork while the artwork has the focus. */
const TOP10_NUMBER_Z_INDEX = 1000

export function Top10(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { data, index = 0, sizing, recordingStatus } = tile
  const { container, figure } = rankLook(sizing, index)
  return (
    <View testID="top10_view_container" style={container}>
      <RankNumber index={index} style={figure} />
      <TileBox tile={tile} look={tile.look} testID={testID('top10', 'tile', data._id ?? data.name)}>
        <TileArtwork tile={tile} kind="Top10" keepsPlaceholder imageTestID="top10_image_element">
          <TileOverlays tile={tile} listType="Top10" testIDPrefix="top10" showProviderBar hideRibbon />
          {recordingStatus && <RecordingStatusBadge status={recordingStatus} testID="top10_recording_view_container" />}
        </TileArtwork>
      </TileBox>
    </View>
  )
}

const rankLook = memoized((sizing: TileProps['sizing'], index: number) => {
  const { container, figure } = rankGeometry(sizing, index)
  return {
    container: { ...container, alignItems: 'flex-end' },
    figure: { ...figure, position: 'absolute', bottom: 0, zIndex: TOP10_NUMBER_Z_INDEX, pointerEvents: 'none' },
  } as const
})
