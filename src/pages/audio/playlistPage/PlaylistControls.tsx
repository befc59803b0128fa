// Components that both layouts of a playlist's page share.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getTranslation } from '../../../base/app/texts/texts'
import { PlaylistDownloadButton } from '../../../elements/downloads/PlaylistDownloadButton'
import { getDetailsButtonHeight } from '../../../kit/components/buttons/buttonSizes'
import { DetailsButton, type DetailsButtonProps } from '../../../kit/components/buttons/DetailsButton'
import { Text } from '../../../kit/components/texts/Text'
import { mutedOnPageColor, ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { SHUFFLE_ACTIVE_COLOR } from '../collections/play/collectionPlay'
import type { usePlaylistPage } from './usePlaylistPage'

export type PlaylistPageState = ReturnType<typeof usePlaylistPage>
export type PlaylistSectionProps = { page: PlaylistPageState; styling: DetailsStyling }

export const PLAYLIST_PLAY_FOCUS_KEY = 'playlist-play'

export const playlistTextColors = ({ texts }: DetailsStyling) => ({
  title: texts?.title_color || ON_PAGE_COLOR,
  subtext: texts?.subtext_color || mutedOnPageColor('#999999'),
})

type NameProps = PlaylistSectionProps & { testID: string; numberOfLines: number }

export const PlaylistName = ({ page: { playlist }, styling, ...text }: NameProps) => (
  <Text
    {...text}
    style={{
      flex: 1,
      color: playlistTextColors(styling).title,
      fontSize: getFontSize('text-2xl'),
      fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
    }}
  >
    {playlist?.name ?? ''}
  </Text>
)

type IconButtonProps = Omit<DetailsButtonProps, 'variant' | 'buttonKey' | 'accessibilityLabel'> & {
  icon: IconDefinition
  labelKey: string
}

export const PlaylistIconButton = ({ labelKey, style, ...button }: IconButtonProps) => (
  <DetailsButton
    {...button}
    variant="icon-secondary"
    buttonKey="button_2nd"
    accessibilityLabel={getTranslation(labelKey)}
    style={[{ marginRight: 0 }, style]}
  />
)

type ActionProps = PlaylistSectionProps & {
  playlistId: string
  prefix: string
  /** Play and shuffle share the width and show their names. */
  fillsWidth?: boolean
}

export function PlaylistActions({ page, styling, playlistId, prefix, fillsWidth = false }: ActionProps) {
  const { playlist, unitRows, isShuffled, start } = page
  const wideButtonProps = {
    variant: 'primary',
    styling,
    style: { marginRight: 0, ...(fillsWidth && { flex: 1 }) },
  } as const
  const shuffle = {
    testID: `${prefix}_shuffle`,
    icon: faShuffle,
    iconColor: isShuffled ? SHUFFLE_ACTIVE_COLOR : undefined,
    onPress: () => start({ shuffle: true }),
  }
  return (
    <>
      <DetailsButton
        {...wideButtonProps}
        testID={`${prefix}_play`}
        buttonKey="button"
        icon={faPlay}
        text={fillsWidth ? 'play_all' : 'play'}
        hasPreferredFocus={!fillsWidth}
        focusOptions={{ focusKey: PLAYLIST_PLAY_FOCUS_KEY }}
        onPress={() => start()}
      />
      {fillsWidth ? (
        <DetailsButton {...wideButtonProps} {...shuffle} buttonKey="button_2nd" text="shuffle" />
      ) : (
        <PlaylistIconButton {...shuffle} styling={styling} labelKey="shuffle" />
      )}
      <PlaylistDownloadButton
        playlistId={playlistId}
        name={playlist?.name}
        unitRows={unitRows}
        styling={styling}
        buttonKey="button_2nd"
        size={getDetailsButtonHeight()}
        isSquare={fillsWidth}
        testID={`${prefix}_download_all`}
        style={{ marginRight: 0 }}
        focusOptions={{ focusKey: 'playlist-download' }}
      />
    </>
  )
}
