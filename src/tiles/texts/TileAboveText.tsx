/*
 * Draws a tile's title, progress bar and up to two further lines over the lower part of its image.
 * The settings in styling.texts decide which of them appear, and without show_title nothing is
 * drawn at all, not even the gradient. The box ends above the provider's logo bar, whose height is
 * worked out from the same sizing as the tile.
 */
import { s } from '../../app/layout/sizes'
import { ScreenNames } from '../../app/routes/screenNames'
import { deviceStore } from '../../app/stores/deviceStore'
import { useProviderLogoBarHeight } from '../../components/badges/ProviderLogoBar'
import { ProgressBar } from '../../components/progress/ProgressBar'
import { StyleSheet, View } from '../../focus/primitives'
import { memoized } from '../../styles/memoized'
import { OVER_IMAGE_COLORS } from '../../styles/pageColors'
import type { Tile } from '../useTile'
import { renderText, renderTitle } from './TileBelowText'
import { displayedTitle, programOf, timeRangeWithDate } from './tileLines'
import { tileTextStyles } from './tileTextStyles'

/** The texts on the lower part of a tile's image, on a dark gradient. */
export function TileAboveText({ tile, testID }: { tile: Tile; testID?: string }) {
  // A progress of -1 stands for none, so the bar is tested with "> -1": 0 still draws an empty
  // bar.
  const { data, styling, sizing, progress, screenName } = tile
  const bottomOffset = useProviderLogoBarHeight(data.provider, sizing)
  const { texts, title, subtext, progress: bar } = tileTextStyles(styling.texts, 'on image')
  // This return has to stay below the hook call above, which React must meet at each render.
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

/**
 * bottom stands after the spread of absoluteFill, which would otherwise put the lower edge back at
 * that of the tile.
 */
const shade = memoized((bottomOffset: number) => ({
  ...StyleSheet.absoluteFill,
  ...OVER_IMAGE_COLORS,
  bottom: bottomOffset,
  justifyContent: 'flex-end',
  padding: s(5),
  backgroundImage: 'linear-gradient(transparent 60%, rgba(0,0,0,0.8))',
}))
