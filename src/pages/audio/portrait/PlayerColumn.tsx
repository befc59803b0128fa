// The upper part of the portrait players: cover, texts, seek bar and buttons.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { type RefObject, useCallback } from 'react'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../kit/components/images/Image'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import type { ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'
import { isDark } from '../../../kit/styles/colors'
import { legibleColorOn } from '../../../kit/styles/contrast'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { audioSlotShape, resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import { PlayerText } from '../../player/PlayerText'
import { ProgressBarsAudio } from '../controls/ProgressBarsAudio'
import type { AudioLayoutProps } from '../screen/layoutProps'
import { audioImageRequest } from '../screen/nowPlayingData'
import { type AudioUIState, useAudioUI } from '../screen/useAudioUI'
import { ArtworkSwipe } from './ArtworkSwipe'
import { SecondaryRow, TransportRow } from './PortraitControls'
import { getPortraitPlayerColumnTop, mediaBox, PORTRAIT_PLAYER_BACK_BUTTON } from './portraitGeometry'
import { useStickyBar } from './useStickyBar'
import { VideoButtons } from './VideoButtons'

/** `page` is the element that scrolls. */
export function usePortraitPlayer(
  { styling, requestLeave }: AudioLayoutProps,
  page: RefObject<Pick<ScrollHandle, 'scrollToOffset'> | null>,
) {
  // The one call of `useAudioUI` for the player. Its result is handed on as `ui`, so the backdrop,
  // the column and the rows of buttons work from the same state.
  const ui = useAudioUI({ orientation: 'portrait', requestLeave })
  const { audioType: type, mode } = ui
  // Until there is data, the texts are empty and the shape is missing. The shape then falls back
  // to the usual one for the type of audio.
  const { title = '', subTitle = '', imageShape } = ui.sharedValues.data ?? {}
  const columnTop = getPortraitPlayerColumnTop(useSafeAreaInsets().top)
  const isFeed = type === 'Feed'
  // Images of feeds have different shapes, but share one box.
  const shape = (!isFeed && imageShape) || audioSlotShape(type ?? '', 'player-cover')
  // The mode is part of the calculation, so switching between cover and video can change the box
  // and, with it, the point at which the sticky bar appears.
  const box = mediaBox(getRealWidth(), shape, mode === 'video')
  // The sum is where the lower edge of the cover lies in the page: a column top of 60 and a media
  // height of 390 give 450. The bar thus depends on the cover's real size, not on a fixed
  // distance.
  const { visible, onScroll } = useStickyBar(columnTop + box.mediaHeight)
  const { texts } = styling
  // Uses `||` for the colour, so an empty text in the descriptor becomes white too, not only a
  // missing value.
  const legibleColor = (color: string | undefined) => legibleColorOn(lightThemeBackground() ?? '', color || '#ffffff')
  // Computed here once, because the column and the sticky bar show the same title and subtitle in
  // the same colours.
  const colors = { title: legibleColor(texts?.title_color), subtitle: legibleColor(texts?.subtext_color) }
  // `scrollToTop` reads the ref at the time of the call and does nothing while no page is mounted.
  // The callback stays the same between renders as long as the ref object does.
  return {
    ui,
    columnTop,
    box,
    colors,
    onScroll,
    scrollToTop: useCallback(() => page.current?.scrollToOffset({ offset: 0, animated: true }), [page]),
    stickyBar: { visible, title, subtitle: subTitle, colors },
  }
}

/**
 * Derived from the hook, so the props follow when its result changes.
 */
type ColumnProps = Pick<AudioLayoutProps, 'styling'> & { player: ReturnType<typeof usePortraitPlayer> }

/**
 * Draws from the result of `usePortraitPlayer` and does not fetch the state itself, so a layout
 * has to call that hook first and pass the result on.
 */
export function PlayerColumn({ styling, player: { ui, box, colors } }: ColumnProps) {
  const { audioType, mode, previousInfo, nextInfo, hasVideo } = ui
  const { title = '', subTitle = '', genres = [] } = ui.sharedValues.data ?? {}
  const insets = useSafeAreaInsets()
  const { radius } = getImageStyles()
  // Top, left and size are functions, called in each render, so they follow the current insets and
  // scale.
  const back = PORTRAIT_PLAYER_BACK_BUTTON
  // The back button is positioned absolutely and takes no room in the column, so the cover starts
  // at the top. Covers get the fade when there is a video, as the video has one too, and the lower
  // edge looks alike in both modes.
  return (
    <>
      <View
        testID="audio_portrait_top_view_container"
        style={{ position: 'absolute', top: back.top(insets.top), left: back.left() }}
      >
        <RoundPlayerButton
          styling={styling}
          icon={faArrowLeft}
          color="white"
          text="back"
          textVisibility="never"
          customDimension={back.size()}
          onPress={ui.requestLeave}
        />
      </View>
      <View testID="audio_portrait_image_view_container" style={{ height: box.mediaHeight, alignItems: 'center' }}>
        <ArtworkSwipe
          {...{ mode, previousInfo, nextInfo, ...box }}
          letterbox={audioType === 'Feed'}
          borderRadius={radius}
          bottomFade={hasVideo}
        />
        {hasVideo && <VideoButtons mode={mode} toggleMode={ui.toggleMode} />}
      </View>
      <View testID="audio_portrait_image_info_view_container" style={{ margin: s(24), marginTop: s(20), gap: s(4) }}>
        <GenreChips genres={genres} />
        <PlayerText
          testID="audio_portrait_image_title_text_label"
          size="text-2xl"
          bold={Boolean(styling.texts?.title_bold)}
          numberOfLines={4}
          style={{ color: colors.title }}
        >
          {title}
        </PlayerText>
        <PlayerText
          testID="audio_portrait_image_subtitle_text_label"
          size="text-base"
          style={{ color: colors.subtitle }}
        >
          {subTitle}
        </PlayerText>
      </View>
      <ProgressBarsAudio style={{ marginHorizontal: s(24) }} />
      <TransportRow ui={ui} styling={styling} />
      <SecondaryRow ui={ui} styling={styling} />
    </>
  )
}

/**
 * Draws nothing until both the type and the state are known, which lets `Backdrop` rely on them.
 */
export function PortraitBackdrop({ ui: { audioType, contentState } }: { ui: AudioUIState }) {
  return audioType && contentState && <Backdrop type={audioType} state={contentState} />
}

function Backdrop({ type, state }: { type: AudioPlayerType; state: AudioContentState }) {
  // Takes the height of the whole screen, since the backdrop fills the container behind the
  // scrolling page.
  const size = { width: getRealWidth(), height: getRealHeight('screen') }
  // The context, size and blur come after the spread, so they replace such values from the general
  // request for this audio.
  const { uri } = resolveAudioImage({ ...audioImageRequest(type, state), context: 'player-bg', ...size, blur: 30 })
  const backgroundColor = lightThemeBackground()
  // Except for radio, the image is half transparent and lets the background colour through. With a
  // dark theme that colour is undefined, and the gradient takes the colour of the details, or
  // black if there is none.
  return (
    <View testID="audio_portrait_background_view_container" style={[StyleSheet.absoluteFill, { backgroundColor }]}>
      <Image
        uri={uri}
        contentFit="fill"
        testID="audio_portrait_background_image_element"
        style={{ width: '100%', height: '100%', opacity: type === 'Radio' ? 1 : 0.5 }}
      />
      <GradientOverlay type="details-audio" color={backgroundColor ?? getClientColors().details ?? '#000000'} />
    </View>
  )
}

/** The background for a light theme. */
function lightThemeBackground(): string | undefined {
  const { details, player } = getClientColors()
  // The colour of the details decides whether the theme is light, but the colour returned is that
  // of the player. A theme without a details colour is treated like a dark one, so callers must
  // expect undefined.
  return !details || isDark(details) ? undefined : player
}

function GenreChips({ genres }: { genres: string[] }) {
  // Translucent white lets the backdrop show through, so the chips need no colour of their own for
  // each theme.
  const chip = {
    height: s(24),
    paddingHorizontal: s(8),
    borderRadius: s(5),
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
  }
  // The index is the key because a genre may occur twice and the chips hold no state. An empty
  // list leaves an empty row.
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(10) }}>
      {genres.map((genre, index) => (
        <View key={index} testID="audio_landscape_view_container_6" style={[chip, { justifyContent: 'center' }]}>
          <PlayerText testID="audio_landscape_text_label_11" size="text-sm">
            {genre}
          </PlayerText>
        </View>
      ))}
    </View>
  )
}
