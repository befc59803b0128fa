import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { useState } from 'react'
import { isPhone, isPWATablet, isTablet, isWeb } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { useOrientation } from '../../app/layout/windowDimensions'
import { useAppStore } from '../../app/stores/appStore'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { usePlayerStore } from '../../app/stores/playerStore'
import { getTranslation } from '../../app/texts/texts'
import { PlayerWideButton } from '../../components/buttons/PlayerWideButton'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { rectangleHistory } from '../../components/icons/glyphs'
import { FocusGroup } from '../../focus/FocusGroup'
import { View } from '../../focus/primitives'
import { isSeekable } from '../service/titles/gates'
import { CastingButton, canCast } from './CastingButton'
import { FavoriteButton } from './FavoriteButton'
import type { PlayerLayoutProps } from './layoutProps'
import { type ControlButton, firstButton, hasGuide, type ListButton, rowButtons } from './rowButtons'

type Face = [icon: IconDefinition, text: string, onPress: (() => void) | undefined]

const LIST_TEXTS: Record<string, string> = { Series: 'episodes', Courses: 'lessons', Shorts: 'shorts' }

function faceOf(key: Exclude<ControlButton | ListButton, 'favorite' | 'casting'>, props: PlayerLayoutProps): Face {
  const faces: Record<typeof key, Face> = {
    back: [faArrowLeft, 'back', props.onBack],
    hide: [faChevronDown, 'hide', props.onClose],
    previous: [faBackwardStep, 'previous', props.onPrevious],
    next: [faForwardStep, 'next', props.onNext],
    rewind: [faRotateLeft, 'rewind', props.onRewind],
    forward: [faRotateRight, 'forward', props.onForward],
    playpause: props.paused ? [faPlay, 'play', props.onPlayPause] : [faPause, 'pause', props.onPlayPause],
    purchase: [faCoins, 'purchase_option', props.showPayPerView],
    unlock: [faLock, 'parental_control', props.showParental],
    list: hasGuide(props.type)
      ? [rectangleHistory, 'channel_list', props.showChannels]
      : [rectangleHistory, LIST_TEXTS[props.type] ?? '', props.showList],
    settings: [faGear, 'settings', props.showSettings],
    fullscreen: [faExpand, 'fullscreen', props.toggleFullScreen],
  }
  return faces[key]
}

export function PlayerButtonRow(props: PlayerLayoutProps) {
  const { title, styling, playerHandle } = props
  const isHandheld = isPhone() || isTablet()
  const isPortrait = useOrientation() === 'portrait'
  const { controls, lists } = rowButtons({
    ...props,
    isTrailer: title?.isTrailer === true,
    isAdPlaying: usePlayerStore(state => state.adsPlaying),
    isSeekable: title !== undefined && isSeekable(title),
    waitsForPlay: usePlayerStore(state => state.pausedIntentionally),
    isTabletPortrait: isTablet() && isPortrait,
    hasPrevious: props.onPrevious !== undefined,
    hasNext: props.onNext !== undefined,
    hasFavorite: useAppStore(state => state.application.settings?.allow_favorites === true) && title !== undefined,
    hasCasting: canCast(),
    hasFullScreen: isHandheld ? isPWATablet() : isWeb(),
    isOnline: useDeviceStore(state => state.isConnectedToNetwork),
  })
  const [first] = useState(() => firstButton([...controls, ...lists], props.firstFocusKey))
  const common = (focusKey: string) => ({ styling, focusOptions: { focusKey }, hasPreferredFocus: focusKey === first })

  const button = (key: ControlButton | ListButton, isWide: boolean) => {
    if (key === 'favorite') return title && <FavoriteButton key={key} item={title.item} {...common(key)} />
    if (key === 'casting') return <CastingButton key={key} playerHandle={playerHandle} {...common(key)} />
    const [icon, text, onPress] = faceOf(key, props)
    const face = { ...common(key), icon, onPress }
    if (!isWide) return <RoundPlayerButton key={key} {...face} text={text} noMargin />
    return (
      <PlayerWideButton
        key={key}
        {...face}
        text={key === 'fullscreen' ? undefined : text}
        accessibilityLabel={getTranslation(text)}
      />
    )
  }
  const row = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: s(8) } as const
  // A channel has more buttons than an upright phone has room for: its two groups share their lines.
  const isCrowded = isPhone() && isPortrait && hasGuide(props.type)
  const group = isCrowded ? ({ display: 'contents' } as const) : row
  return (
    <FocusGroup
      testID="player_button_row"
      focusKey="player-button-row"
      nextFocusUp={['scrubber', 'program_selector', 'skip-ad']}
      trapFocusLeft
      trapFocusRight
      style={[row, { justifyContent: isCrowded ? 'center' : 'space-between', marginBottom: isHandheld ? s(16) : 0 }]}
    >
      <View style={[group, { flexShrink: 1 }]}>{controls.map(key => button(key, false))}</View>
      <View style={[group, { gap: s(isHandheld ? 8 : 3) }]}>{lists.map(key => button(key, !isHandheld))}</View>
    </FocusGroup>
  )
}
