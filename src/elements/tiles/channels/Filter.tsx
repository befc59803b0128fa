// A tile that can show the times of a programme. No rail or grid uses it.
import { formatDuration } from '../../../base/app/items/duration'
import { findTranslation } from '../../../base/app/items/itemNames'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { testID } from '../../../base/app/testId'
import type { EpgProgram } from '../../../base/schemas/epg'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { View } from '../../../kit/focus/primitives'
import { isMissingImage } from '../../../kit/styles/mediaAssetImage'
import { getTopMargin } from '../../../kit/styles/tileMeasures'
import { CornerLogo } from '../layers/logos'
import { RecordingStatusBadge } from '../layers/RecordingBadge'
import { TextScrim } from '../layers/TextScrim'
import { TileArtwork } from '../layers/TileArtwork'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { isChannelOrCam, timeRangeWithBothWeekdays } from '../texts/lines'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle } from '../texts/TileBelowText'
import { type Tile, useTile } from '../useTile'

const SCREENS_OF_CHANNELS: readonly string[] = [ScreenNames.Channels, ScreenNames.Cams, ScreenNames.Recordings]
const SCREENS_OF_EPISODES: readonly string[] = [ScreenNames.Seasons, ScreenNames.Course]

export function Filter(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { data, sizing, look, recordingStatus, screenName } = tile
  const placement = tile.styling.texts?.placement_text
  const hasBadges = placement === 'Below' || placement === ''
  const isEpisode = SCREENS_OF_EPISODES.includes(screenName)
  const id = `filter_${screenName}`
  const margins = { marginRight: 0.05 * sizing.contentWidth, marginBottom: 0.02 * sizing.contentHeight }
  return (
    <View testID={`${id}_view_container`} style={[look.column, margins]}>
      <TileBox
        tile={tile}
        look={look}
        supportsHeroLink={!tile.onFocus}
        testID={testID('filter', 'tile', data._id ?? data.name)}
      >
        <TileArtwork tile={tile} kind="Filter" keepsPlaceholder imageTestID={`${id}_image_element`}>
          {placement === 'Above' && !isEpisode && <TextsAbove tile={tile} />}
          <TileOverlays tile={tile} listType="Filter" testIDPrefix="filter" showProviderBar />
          {hasBadges && recordingStatus && <RecordingStatusBadge status={recordingStatus} testID={`${id}_recording`} />}
          {hasBadges && (isChannelOrCam(data) || SCREENS_OF_CHANNELS.includes(screenName)) && (
            <CornerLogo item={data} testIDPrefix={id} />
          )}
        </TileArtwork>
      </TileBox>
      {(placement === 'Below' || isEpisode) && <TextsBelow tile={tile} />}
    </View>
  )
}

const sized = (size: string) => ({ fontSize: getFontSize(size) })

function useLines({ data, styling }: Tile) {
  const clock = useDeviceStore(state => state.clockSetting)
  const { title, subtext } = tileTextStyles(styling.texts)
  const program = data.program as EpgProgram | undefined
  return {
    name: data.number ? `${data.number}. ${data.name ?? ''}` : data.name,
    title,
    program: renderText(program?.n, [subtext, sized('text-base')]),
    times: program && renderText(timeRangeWithBothWeekdays(program, clock), subtext),
  }
}

function TextsAbove({ tile }: { tile: Tile }) {
  const { data, sizing, progress, screenName } = tile
  const { name, title, program, times } = useLines(tile)
  const logo = data._contentType === 'Series' && !data.number && data.images?.logo
  const width = 0.45 * sizing.imageWidth
  return (
    <TextScrim tile={tile} padding={s(10)} testID={`filter_${screenName}_above_text_view_container`}>
      {logo && !isMissingImage(logo) ? (
        <RemoteImageHeightWidth
          uri={getCorrectStoragePrefix({ imageUrl: logo, width, contentType: data._contentType })}
          desiredWidth={width}
          desiredHeight={0.3 * sizing.imageHeight}
          style={{ marginLeft: s(5), marginTop: 0, marginBottom: s(7) }}
        />
      ) : (
        renderTitle(name, [title, sized('text-lg')])
      )}
      {progress > -1 && <ProgressBar width="100%" progress={progress} />}
      {program}
      {screenName === ScreenNames.Recordings && times}
    </TextScrim>
  )
}

function TextsBelow({ tile }: { tile: Tile }) {
  const { data, sizing, look, progress, elementType, screenName } = tile
  const { name, title, program, times } = useLines(tile)
  const description = useAppStore(() => findTranslation(data.translations))
  return (
    <View
      className="caption"
      testID={`filter_${screenName}_below_text_view_container`}
      style={{ width: sizing.contentWidth - 10, marginTop: getTopMargin() + look.growth, alignSelf: 'center' }}
    >
      {renderText(name, [title, sized(elementType === 'Grids' && !data.number ? 'text-base' : 'text-lg')])}
      {progress > 0 && <ProgressBar width="100%" progress={progress} />}
      {renderText(description, title)}
      {renderText(formatDuration(data.duration ?? 0, 'hh:mm'), [title, sized('text-sm'), { fontWeight: 'normal' }])}
      {program}
      {times}
    </View>
  )
}
