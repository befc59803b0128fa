/*
 * Builds the button row of the wide audio player, with round buttons on the left and wide ones on
 * the right. `audioButtons` chooses the names to show from the type, the mode and the device, and
 * two tables turn each name into props; the favorite, casting and download buttons have components
 * of their own. Playback, skipping and the queue go straight to the audio services, while panels,
 * the mode and leaving go through `player`. Focus on next or previous is reported to the parent,
 * which shows a preview.
 */
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { faCirclePlay } from '@fortawesome/free-solid-svg-icons/faCirclePlay'
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { type ComponentProps, useEffect } from 'react'
import { isTablet, isWeb, isWebTV } from '../../../base/app/device/platform'
import { toggleFullScreen } from '../../../base/app/layout/fullScreen'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { PlayerWideButton } from '../../../kit/components/buttons/PlayerWideButton'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { rectangleHistory } from '../../../kit/components/icons/glyphs'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { useAudioStore } from '../../../services/audio/audioStore'
import { repeat, setShuffleSetting } from '../../../services/audio/queue'
import { onNextAudio, onPreviousAudio } from '../../../services/audio/skip'
import { onForward, onPlayPause, onRewind, requestParentalUnlock } from '../../../services/audio/transport'
import { getAudioTypeConfig, UNITS_LABEL_KEYS } from '../../../services/audio/typeConfig'
import type { AudioPlayerType } from '../../../services/audio/types'
import { getForwardSeekValue, getRewindSeekValue } from '../../../services/player/seekSteps'
import { CastingButton, hasCastingButton } from '../../player/controls/CastingButton'
import { FavoriteButton } from '../../player/controls/FavoriteButton'
import { audioHandleRef } from '../controls/audioPosition'
import { changeSpeed, useAudioPlaybackSpeed } from '../controls/playbackSpeed'
import { repeatOneIcon } from '../controls/repeatOneIcon'
import { AUDIO_PLAYER_MODAL_HOST } from '../screen/modalHost'
import type { AudioUIState } from '../screen/useAudioUI'
import { audioButtons } from './audioButtons'
import type { NextOrPrevious } from './NextPreviousInfo'

type Props = {
  type: AudioPlayerType
  player: AudioUIState
  styling: PlayerDescriptor
  /** Called when the next or the previous button gets the focus, and with undefined when the button loses it. */
  onPeek: (side: NextOrPrevious | undefined) => void
}

type ButtonNames = ReturnType<typeof audioButtons>
/**
 * Requires an entry for every name in the union, so a name added to `audioButtons` doesn't compile
 * until it has props here. `styling` is left out because the row passes it to each button when
 * rendering.
 */
type ButtonProps<Name extends string, Button extends typeof RoundPlayerButton | typeof PlayerWideButton> = Record<
  Name,
  Omit<ComponentProps<Button>, 'styling'>
>

/** A dot below the icon shows that the button is switched on. */
function toggleProps(isOn: boolean) {
  // Draws the dot as a background, centered horizontally and 84% of the way down. The color is
  // solid up to `s(2)` and fades out by `s(2.5)`, which softens the rim. Green is used if the CSS
  // variable isn't set.
  const dot = `radial-gradient(circle at 50% 84%, var(--content-color, green) ${s(2)}px, transparent ${s(2.5)}px)`
  // When the button is off, `style` is false, which adds no style. `aria-pressed` tells screen
  // readers the state that the color and the dot show.
  return { iconColor: isOn ? 'green' : 'white', 'aria-pressed': isOn, style: isOn && { backgroundImage: dot } }
}

export function AudioButtonRow({ type, player, styling, onPeek }: Props) {
  const { mode, panel, setPanel } = player
  const { favoriteItem, parentData, currentDownloadItem } = player.sharedValues
  const paused = useAudioStore(state => state.paused)
  const isShuffled = useAudioStore(state => state.isShuffled)
  const onRepeat = useAudioStore(state => state.onRepeat)
  const speed = useAudioPlaybackSpeed()
  // Affects only the favorite button, which is left out while the device is offline.
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  // The orientation hook comes first so that it runs on every device. With the operands swapped,
  // the number of hooks would depend on `isTablet()`.
  const isTabletPortrait = useOrientation() === 'portrait' && isTablet()
  // Two of these values come from hooks, so the call must stay unconditional, and the favorites
  // hook must stay left of `&&`. For the download, only null removes the name; an undefined item
  // passes here, and `roundButton` then renders nothing for it.
  const names = audioButtons({
    type,
    mode,
    hasVideo: player.hasVideo,
    hasNext: player.hasNext,
    hasPrevious: player.hasPrevious,
    isParentalLocked: useAudioStore(state => state.isParentalLocked),
    isTabletPortrait,
    hasSpeed: !isWebTV(),
    hasFavorite: useIsFeatureEnabled('favorites') && isOnline,
    hasCasting: hasCastingButton(),
    hasDownload: currentDownloadItem !== null,
    hasFullScreen: isWeb(),
  })
  // Hides the preview of the next or previous unit when the row unmounts.
  useEffect(() => () => onPeek(undefined), [onPeek])

  // When focus moves from previous to next, the blur must arrive before the focus: the side then
  // goes from 'previous' through undefined to 'next'. In the opposite order the preview would end
  // up empty.
  const peek = (side: NextOrPrevious) => ({ onFocus: () => onPeek(side), onBlur: () => onPeek(undefined) })
  // Holds props for each name, whether or not it is shown, and is rebuilt on every render because
  // icons and states depend on the store. The three excluded names are handled in `roundButton`.
  const round: ButtonProps<
    Exclude<ButtonNames['round'][number], 'favorite' | 'cast' | 'download'>,
    typeof RoundPlayerButton
  > = {
    back: { icon: faArrowLeft, onPress: player.requestLeave },
    hide: { icon: faChevronDown, onPress: player.hideControls },
    previous: { icon: faBackwardStep, onPress: onPreviousAudio, ...peek('previous') },
    playpause: {
      icon: paused ? faPlay : faPause,
      text: paused ? 'play' : 'pause',
      hasPreferredFocus: true,
      onPress: onPlayPause,
    },
    next: { icon: faForwardStep, onPress: onNextAudio, ...peek('next') },
    shuffle: { icon: faShuffle, onPress: setShuffleSetting, ...toggleProps(isShuffled) },
    repeat: {
      icon: onRepeat === 'one' ? repeatOneIcon : faRepeat,
      onPress: repeat,
      ...toggleProps(onRepeat !== 'off'),
    },
    rewind: { icon: faRotateLeft, onPress: () => onRewind(getRewindSeekValue()) },
    forward: { icon: faRotateRight, onPress: () => onForward(getForwardSeekValue()) },
    speed: { textIcon: `${speed}x`, onPress: changeSpeed },
  }

  // Wide buttons show their text only in audio mode, except the parental one, which always has it.
  // In video mode they shrink to icons.
  const isAudio = mode === 'audio'
  // Dropping the visible text keeps the spoken label, so an icon alone still has a name.
  // `labelled('settings', false)` gives an undefined text and the translation of 'settings' as the
  // label.
  const labelled = (text: string, hasText: boolean) => ({
    text: hasText ? text : undefined,
    accessibilityLabel: getTranslation(text),
  })
  // The name of the panel to open, not the caption, which comes from `UNITS_LABEL_KEYS`.
  // Audiobooks get their chapters under 'episodes' too if their type counts as spoken, since
  // `LandscapePanels` makes that distinction.
  const list = getAudioTypeConfig(type).isSpoken ? 'episodes' : 'songs'
  // The switch button shows how mode and layout combine: in audio mode it reads 'show_video', in
  // portrait on a tablet it keeps that only as its label, and in video mode it is an icon labelled
  // 'hide_video'.
  const wide: ButtonProps<ButtonNames['wide'][number], typeof PlayerWideButton> = {
    unlock: {
      icon: faLock,
      text: 'parental_control',
      testID: 'audio_buttonrow_parental_button',
      onPress: requestParentalUnlock,
    },
    switch: {
      icon: faCirclePlay,
      ...labelled(isAudio ? 'show_video' : 'hide_video', isAudio && !isTabletPortrait),
      onPress: player.toggleMode,
    },
    list: {
      icon: rectangleHistory,
      ...labelled(UNITS_LABEL_KEYS[type], isAudio),
      // A second press closes the list. This matters for 'songs', where the row stays on screen
      // beside the open list.
      onPress: () => setPanel(panel === list ? undefined : list),
    },
    settings: { icon: faGear, ...labelled('settings', false), onPress: () => setPanel('settings') },
    fullscreen: {
      icon: faExpand,
      ...labelled('fullscreen', false),
      testID: 'audio_buttonrow_fullscreen_button',
      onPress: toggleFullScreen,
    },
  }

  // A favorite or download button without its data yields a falsy value, which React skips. The
  // name also serves as the focus key, so it has to be unique within the row.
  function roundButton(name: ButtonNames['round'][number]) {
    const common = { styling, focusOptions: { focusKey: name }, testID: 'buttonicon_view_container' }
    if (name === 'favorite') return favoriteItem && <FavoriteButton key={name} {...common} item={favoriteItem} />
    if (name === 'cast') return <CastingButton key={name} {...common} playerHandle={audioHandleRef} />
    // The table entry is spread last so that it can replace the default text: 'playpause' becomes
    // 'play' or 'pause', while 'rewind' keeps its name.
    if (name !== 'download') return <RoundPlayerButton key={name} {...common} text={name} noMargin {...round[name]} />
    return (
      parentData &&
      currentDownloadItem && (
        <DownloadButton
          key={name}
          styling={styling}
          mediaCollection={parentData}
          mediaAsset={currentDownloadItem}
          variant="videoPlayer"
          removeConfirmHost={{ portalHostName: AUDIO_PLAYER_MODAL_HOST }}
          focusOptions={common.focusOptions}
        />
      )
    )
  }

  // Base for the whole row and both groups. The group of wide buttons overrides the gap with a
  // smaller one.
  const row = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: s(8) } as const
  return (
    <FocusGroup
      testID="audio_button_row"
      focusKey="player-button-row"
      nextFocusUp="scrubber"
      trapFocusLeft
      trapFocusRight
      style={[row, { justifyContent: 'space-between', marginBottom: isTablet() ? s(16) : 0 }]}
    >
      <View style={[row, { flexShrink: 1 }]}>{names.round.map(roundButton)}</View>
      <View style={[row, { gap: s(3) }]}>
        {names.wide.map(name => (
          <PlayerWideButton key={name} styling={styling} focusOptions={{ focusKey: name }} {...wide[name]} />
        ))}
      </View>
    </FocusGroup>
  )
}
