import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { useProviderLogoBarHeight } from '../../../kit/components/badges/ProviderLogoBar'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { OVER_IMAGE_COLORS } from '../../../kit/styles/pageColors'
import type { Tile } from '../useTile'
import { displayedTitle, programOf, timeRangeWithDate } from './lines'
import { tileTextStyles } from './styles'
import { renderText, renderTitle } from './TileBelowText'

/** The texts on the lower part of a tile's image, on a dark gradient. */
export function TileAboveText({ tile, testID }: { tile: Tile; testID?: string }) {
  const { data, styling, sizing, progress, screenName } = tile
  const bottomOffset = useProviderLogoBarHeight(data.provider, sizing)
  const { texts, title, subtext, progress: bar } = tileTextStyles(styling.texts, 'on image')
  if (tile.itemStyle?.hideText || !texts.show_title) return null

  const program = programOf(data)
  const showsTimes = texts.show_subsubtext && screenName === ScreenNames.Recordings
  return (
    <View testID={testID} style={shade(bottomOffset)}>
      {renderTitle(displayedTitle(data), title)}
      {texts.show_progress && progress > -1 && (
        <View style={bar}>
          <ProgressBar width="100%" progress={progress} />
        </View>
      )}
      {texts.show_subtext && renderText(program?.n, subtext)}
      {showsTimes && program && renderText(timeRangeWithDate(program, deviceStore.getState().clockSetting), subtext)}
    </View>
  )
}

const shade = memoized((bottomOffset: number) => ({
  ...StyleSheet.absoluteFill,
  ...OVER_IMAGE_COLORS,
  bottom: bottomOffset,
  justifyContent: 'flex-end',
  padding: s(5),
  backgroundImage: 'linear-gradient(transparent 60%, rgba(0,0,0,0.8))',
}))
