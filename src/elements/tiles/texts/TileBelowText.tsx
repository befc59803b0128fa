import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { getTopMargin, lineGap } from '../../../kit/styles/tileMeasures'
import type { TileLook } from '../look'
import { OutsideRailGenres } from '../tags/OutsideRailGenres'
import type { Tile } from '../useTile'
import { displayedTitle, programOf, secondaryLines, timeRangeWithBothWeekdays } from './lines'
import { tileTextStyles } from './styles'

type Props = { tile: Tile; hideProgress?: boolean; testID?: string }

export const renderText = (text: string | undefined, style: Style, numberOfLines = 1) =>
  text ? (
    <Text numberOfLines={numberOfLines} style={style}>
      {text}
    </Text>
  ) : null

/** The title is hidden from screen readers, because the tile's box already has an accessible name. */
export const renderTitle = (text: string | undefined, style: Style, numberOfLines = 1) =>
  text ? (
    <Text aria-hidden numberOfLines={numberOfLines} style={style}>
      {text}
    </Text>
  ) : null

export function TileBelowText({ tile, hideProgress, testID = 'tile' }: Props) {
  const { data, styling, sizing, look, progress, titleNumberOfLines, subtextNumberOfLines } = tile
  const language = useAppStore(state => state.selectedLanguage)
  const { texts, title, subtext, subsubtext, progress: bar } = tileTextStyles(styling.texts)
  const { show_title, show_subtext, show_subsubtext, show_progress } = texts
  if (tile.itemStyle?.hideText || !(show_title || show_subtext || show_subsubtext)) return null

  const { meta, seasons, translation, minutes } = secondaryLines(data, language)
  const program = programOf(data)
  const shownTitle = displayedTitle(data)
  const isAccessibleName = shownTitle === data.name
  const mayHaveBar = Boolean(show_progress) && !hideProgress
  const hasBar = mayHaveBar && progress > 0
  return (
    <View className="caption" testID={testID} style={columnOf(look, sizing, mayHaveBar && !hasBar)}>
      {show_title && (isAccessibleName ? renderTitle : renderText)(shownTitle, title, titleNumberOfLines)}
      {show_subtext && renderText(meta, subtext, subtextNumberOfLines)}
      {show_subtext && renderText(seasons, subtext)}
      {hasBar && (
        <View style={bar}>
          <ProgressBar width={sizing.imageWidth - 2 * look.imageStyles.margin} progress={progress} />
        </View>
      )}
      {show_subtext && !tile.hideTranslation && renderText(translation, subtext, subtextNumberOfLines)}
      {show_subsubtext && renderText(minutes, subsubtext)}
      {show_subtext && renderText(program?.n, subtext)}
      {show_subsubtext &&
        program &&
        renderText(timeRangeWithBothWeekdays(program, deviceStore.getState().clockSetting), subsubtext)}
      {/* Recordings show no genres: they have those of their channel, which might not fit the programme. */}
      {show_subtext && tile.elementType !== 'Grids' && data._contentType !== 'Recordings' && data.genres && (
        <OutsideRailGenres genres={data.genres} language={language} styling={styling} testID={testID} />
      )}
    </View>
  )
}

/** Leaves space for the tile's focus animation. */
const columnOf = memoized(({ growth, pressableStyles }: TileLook, { contentWidth }: TileSizing, lacksBar: boolean) => ({
  width: contentWidth - s(10),
  marginTop: getTopMargin() + growth,
  marginLeft: Math.min(pressableStyles.borderWidth, s(10)),
  // Reserves the height of a missing progress bar.
  paddingBottom: lacksBar ? lineGap() + s(2) : 0,
}))
