// The audio player of phones: one page that scrolls, from the cover down to the other collections of its kind.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { useCallback, useRef } from 'react'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { getRealHeight, getRealWidth, s } from '../../app/layout/sizes'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { Image } from '../../components/images/Image'
import { audioSlotShape, resolveAudioImage } from '../../content/catalogue/audioImages'
import { OverlayHost } from '../../focus/Overlay'
import { StyleSheet, View } from '../../focus/primitives'
import { type ScrollHandle, ScrollView } from '../../focus/scrolling/ScrollView'
import { PlayerText } from '../../player/PlayerText'
import { useImageStyles } from '../../styles/elementStyles'
import { ProgressBarsAudio } from '../controls/ProgressBarsAudio'
import type { AudioLayoutProps } from '../screen/layoutProps'
import { AUDIO_PLAYER_MODAL_HOST } from '../screen/modalHost'
import { pictureOf } from '../screen/nowPlayingData'
import { useAudioUI } from '../screen/useAudioUI'
import type { AudioContentState, AudioPlayerType } from '../service/audioTypes'
import { ArtworkSwipe } from './ArtworkSwipe'
import { CollectionList } from './CollectionList'
import { MoreCollections } from './MoreCollections'
import { PlayerStickyBar } from './PlayerStickyBar'
import { SecondaryRow, TransportRow } from './PortraitControls'
import { getPortraitPlayerColumnTop, mediaBox, PORTRAIT_PLAYER_BACK_BUTTON } from './portraitGeometry'
import { useStickyBar } from './useStickyBar'
import { VideoButtons } from './VideoButtons'

/**
 * Takes what plays from useAudioUI and stacks it in one scroll view. The backdrop and the sticky
 * bar lie outside the scrolling content and so hold their place. A press on the bar and the choice
 * of a unit both lead back to the top through scrollToTop.
 */
export function AudioStandardVertical({ styling, requestLeave }: AudioLayoutProps) {
  const ui = useAudioUI({ orientation: 'portrait', requestLeave })
  const { audioType: type, contentState, mode, previousInfo, nextInfo, moreData } = ui
  // There may be no data yet, so the texts fall back to empty strings and the genres to an empty
  // list; hasVideo stays undefined, which counts as no video.
  const { title = '', subTitle = '', genres = [], hasVideo, imageShape } = ui.sharedValues.data ?? {}
  const insets = useSafeAreaInsets()
  const { radius } = useImageStyles()
  // While the data gives no shape, the slot shape of this type reserves the space. The box depends
  // on the mode too, and both the cover and the sticky bar's threshold follow it.
  const box = mediaBox(getRealWidth(), imageShape ?? audioSlotShape(type ?? '', 'player-cover'), mode === 'video')
  const columnTop = getPortraitPlayerColumnTop(insets.top)
  // The cover begins columnTop below the start of the content, so its lower edge reaches the top
  // of the scroll view at the sum of both. With 90 and 360, that is an offset of 450.
  const { visible, onScroll } = useStickyBar(columnTop + box.mediaHeight)
  const page = useRef<ScrollHandle>(null)
  // Has to remain the same function between renders: CollectionList is memoised and gets it as
  // onChosen, so a new one would redraw the whole list when, say, the sticky bar appears.
  const scrollToTop = useCallback(() => page.current?.scrollToOffset({ offset: 0, animated: true }), [])
  const { texts } = styling
  // Uses || so that an empty colour in the descriptor also becomes white; ?? would let it through.
  const colors = { title: texts?.title_color || '#ffffff', subtitle: texts?.subtext_color || '#ffffff' }
  const back = PORTRAIT_PLAYER_BACK_BUTTON
  // Backdrop comes first so that the page is drawn over it, and the modal host last, after page
  // and bar. Radio gets no CollectionList, and its page has no padding at the foot.
  return (
    <View
      testID="audio_portrait_view_container"
      style={{ flex: 1, paddingBottom: insets.bottom, backgroundColor: '#000' }}
    >
      {type && contentState && <Backdrop type={type} state={contentState} />}
      <ScrollView
        ref={page}
        testID="audio_portrait_page"
        restsUnderFinger
        onScroll={onScroll}
        style={{ flex: 1, overscrollBehavior: type === 'Radio' ? 'none' : undefined }}
        contentContainerStyle={{ paddingTop: columnTop, paddingBottom: type === 'Radio' ? 0 : s(20) }}
      >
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
            onPress={requestLeave}
          />
        </View>
        <View testID="audio_portrait_image_view_container" style={{ height: box.mediaHeight, alignItems: 'center' }}>
          <ArtworkSwipe {...{ mode, previousInfo, nextInfo, ...box }} borderRadius={radius} bottomFade={hasVideo} />
          {hasVideo && <VideoButtons mode={mode} toggleMode={ui.toggleMode} />}
        </View>
        <View testID="audio_portrait_image_info_view_container" style={{ margin: s(24), marginTop: s(20), gap: s(4) }}>
          <GenreChips genres={genres} />
          <PlayerText
            testID="audio_portrait_image_title_text_label"
            size="text-2xl"
            bold={Boolean(texts?.title_bold)}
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
        {type && type !== 'Radio' && contentState && (
          <CollectionList type={type} state={contentState} onChosen={scrollToTop} />
        )}
        {type && moreData.length > 0 && <MoreCollections type={type} items={moreData} styling={styling} />}
      </ScrollView>
      <PlayerStickyBar {...{ visible, title, colors }} subtitle={subTitle} onPress={scrollToTop} />
      <OverlayHost name={AUDIO_PLAYER_MODAL_HOST} />
    </View>
  )
}

/**
 * Dims the picture to half over the container's black, apart from Radio, whose picture keeps its
 * full strength. The gradient follows the image in order to lie on top of it.
 */
function Backdrop({ type, state }: { type: AudioPlayerType; state: AudioContentState }) {
  const size = { width: getRealWidth(), height: getRealHeight('screen') }
  // Context, size and blur come after the spread, so they win over fields of the same name from
  // pictureOf. The blur is part of the image request, not a style of the view below.
  const { uri } = resolveAudioImage({ ...pictureOf(type, state), context: 'player-bg', ...size, blur: 30 })
  return (
    <View testID="audio_portrait_background_view_container" style={StyleSheet.absoluteFill}>
      <Image
        uri={uri}
        contentFit="fill"
        testID="audio_portrait_background_image_element"
        style={{ width: '100%', height: '100%', opacity: type === 'Radio' ? 1 : 0.5 }}
      />
      <GradientOverlay type="details-audio" />
    </View>
  )
}

/**
 * Without genres the row is still drawn, empty, so the gap of the surrounding column remains above
 * the title.
 */
function GenreChips({ genres }: { genres: string[] }) {
  const chip = {
    height: s(24),
    paddingHorizontal: s(8),
    borderRadius: s(5),
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
  }
  // The place in the list serves as key, since two genres may have the same label. That works
  // because a chip holds no state of its own.
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(10) }}>
      {genres.map((genre, at) => (
        <View key={at} testID="audio_landscape_view_container_6" style={[chip, { justifyContent: 'center' }]}>
          <PlayerText testID="audio_landscape_text_label_11" size="text-sm">
            {genre}
          </PlayerText>
        </View>
      ))}
    </View>
  )
}
