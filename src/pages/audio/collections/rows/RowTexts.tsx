/*
 * Draws the text part of a media row: a title with an optional number and playing icon, and below
 * it a line with download badge, meta text and progress bar. `RowTexts` gets its colours from
 * `rowColors` and passes them on to the badge and the bar. The trailing buttons of the row use the
 * same function, so one styling colours the whole row. The second line is left out when it would
 * be empty.
 */
import { faCircleDown } from '@fortawesome/free-regular-svg-icons/faCircleDown'
import { faVolumeHigh } from '@fortawesome/free-solid-svg-icons/faVolumeHigh'
import { isPhone } from '../../../../base/app/device/platform'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { isPageZoomed, s } from '../../../../base/app/layout/sizes'
import { appStore } from '../../../../base/app/stores/appStore'
import { Icon } from '../../../../kit/components/icons/Icon'
import { CircularProgress } from '../../../../kit/components/progress/CircularProgress'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { getProgressStyles } from '../../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import type { MediaEntryRowProps } from './MediaEntryRow'

const rowStyle = { flexDirection: 'row', alignItems: 'center' } as const

/**
 * Because of `||`, an empty colour falls back just like a missing one. The accent is taken from
 * the styling, then from the app's theme, then from a fixed blue. The theme is read without
 * subscribing to the store, so a change of theme alone doesn't render the rows again.
 */
export const rowColors = ({ texts, override }: DetailsStyling) => ({
  title: texts?.title_color || ON_PAGE_COLOR,
  secondary: texts?.subtext_color || ON_PAGE_COLOR,
  accent:
    override?.progress?.progress_color || appStore.getState().application.theme?.progresses?.progress || '#4da3ff',
})

export function RowTexts(props: MediaEntryRowProps) {
  const { title, metaLine, styling, numberPrefix, isNowPlaying, downloadState } = props
  const { showProgress } = getProgressStyles(styling.override?.progress)
  // The styling can switch the bar off even if the row has a progress. Setting the fraction to
  // undefined also keeps it from opening an otherwise empty second line.
  const progressFraction = showProgress ? props.progressFraction : undefined
  const [prefix, id] = props.idParts
  const { title: titleColor, secondary, accent } = rowColors(styling)
  // A zoomed page allows three lines, since cutting enlarged texts after one would leave little to
  // read. `MediaEntryRow` leaves out the image there, which gives the texts more width.
  const numberOfLines = isPageZoomed() ? 3 : 1
  // The fraction is compared with undefined because 0 is a valid value: it shows an empty bar.
  const hasSubRow = Boolean(metaLine) || progressFraction !== undefined || downloadState !== undefined
  return (
    <View style={{ flex: 1, minWidth: 0, paddingHorizontal: s(12) }}>
      <View style={{ ...rowStyle, maxWidth: '85%' }}>
        {isNowPlaying && (
          <Icon
            testID={`${prefix}_row_nowplaying_${id}`}
            icon={faVolumeHigh}
            color={accent}
            size={getFontSize('text-base')}
            style={{ marginRight: s(6) }}
          />
        )}
        <Text
          numberOfLines={numberOfLines}
          style={{
            color: isNowPlaying ? accent : titleColor,
            fontSize: getFontSize('text-base'),
            fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
          }}
        >
          {numberPrefix === undefined ? title : `${numberPrefix}. ${title}`}
        </Text>
      </View>
      {hasSubRow && (
        <View style={{ ...rowStyle, marginTop: s(3) }}>
          {downloadState && <DownloadBadge state={downloadState} id={id} secondary={secondary} accent={accent} />}
          {metaLine && (
            <Text
              numberOfLines={numberOfLines}
              style={{ flexShrink: 1, color: secondary, fontSize: getFontSize(isPhone() ? 'text-xs' : 'text-sm') }}
            >
              {metaLine}
            </Text>
          )}
          {progressFraction !== undefined && <ProgressBar fraction={progressFraction} id={id} accent={accent} />}
        </View>
      )}
    </View>
  )
}

/**
 * `state` excludes null and undefined, because `RowTexts` renders the badge just when there is a
 * state.
 */
type BadgeProps = {
  state: NonNullable<MediaEntryRowProps['downloadState']>
  id: string | number
  secondary: string
  accent: string
}

/**
 * A running download shows a spinner without an end value. The other states share one icon: the
 * accent colour marks a finished download, the secondary colour everything else.
 */
function DownloadBadge({ state, id, secondary, accent }: BadgeProps) {
  const size = getFontSize('text-sm')
  return (
    <View testID={`media_row_download_${state}_${id}`} style={{ flexShrink: 0, marginRight: s(5) }}>
      {state === 'downloading' ? (
        <CircularProgress indeterminate size={size} circleColor="transparent" strokeColor={accent} />
      ) : (
        <Icon icon={faCircleDown} size={size} color={state === 'downloaded' ? accent : secondary} />
      )}
    </View>
  )
}

/**
 * The fraction is limited to the range from 0 to 1 here, whatever the caller passes: 0.25 fills
 * 25% of the track, 1.2 fills 100% and -0.1 nothing.
 */
function ProgressBar({ fraction, id, accent }: { fraction: number; id: string | number; accent: string }) {
  // Used for both the track and its fill, so they have the same height and the same ends. The
  // radius is half the height, which makes the ends round.
  const bar = { height: s(4), borderRadius: s(2) }
  return (
    <View
      testID={`media_row_progress_${id}`}
      style={{ ...bar, flexShrink: 0, width: s(96), marginLeft: s(12), backgroundColor: 'rgba(255,255,255,0.18)' }}
    >
      <View
        testID={`media_row_progress_fill_${id}`}
        style={{ ...bar, width: `${100 * Math.min(1, Math.max(0, fraction))}%`, backgroundColor: accent }}
      />
    </View>
  )
}
