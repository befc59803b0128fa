/*
 * Turns the name of a control into the button that is drawn for it. Favorite, casting and download
 * have components of their own; the other names are looked up as an icon, a text key and a
 * handler, then drawn in the look that `variant` selects. The handlers and the state that changes
 * an icon, such as paused or full screen, are read from the layout's props on each render, so
 * nothing is stored here. A new plain name needs an entry in the lookup, which the type checker
 * demands.
 */
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import { faCompress } from '@fortawesome/free-solid-svg-icons/faCompress'
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { PlayerWideButton } from '../../../kit/components/buttons/PlayerWideButton'
import { PWARound } from '../../../kit/components/buttons/PWARound'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { rectangleHistory } from '../../../kit/components/icons/glyphs'
import { CastingButton } from './CastingButton'
import { FavoriteButton } from './FavoriteButton'
import type { PlayerLayoutProps } from './layoutProps'
import { type ControlButtonKey, hasGuide, type TrailingButtonKey } from './rowButtons'

/**
 * The text is a key for `getTranslation`, not the words to show. The handler may be undefined, and
 * is then passed on as it is.
 */
type ButtonContent = [icon: IconDefinition, text: string, onPress: (() => void) | undefined]
/**
 * The three excluded names are those that `RowButton` returns early for. Those returns narrow
 * `name` to this type, so removing one makes the call of `buttonContentOf` fail to compile.
 */
type PlainButton = Exclude<ControlButtonKey | TrailingButtonKey, 'favorite' | 'casting' | 'download'>

/**
 * Text keys by the type of the video; a type without an entry gets an empty text.
 */
const LIST_TEXTS: Record<string, string> = { Series: 'episodes', Courses: 'lessons', Shorts: 'shorts' }

/**
 * The order of the checks matters: a playlist comes first, so a channel played from a playlist
 * opens the playlist and not the channel list.
 */
function listButtonContent(props: PlayerLayoutProps): ButtonContent {
  if (props.isPlaylist) return [rectangleHistory, 'playlist', props.showList]
  if (hasGuide(props.type)) return [rectangleHistory, 'channel_list', props.showChannels]
  return [rectangleHistory, LIST_TEXTS[props.type] ?? '', props.showList]
}

/**
 * Builds the contents for all plain names and picks one, so an entry may refer to a handler but
 * must not call it. The play button shows what a press will do: while paused it has the play icon
 * and the text "play". The full screen button changes its icon but keeps its text.
 */
function buttonContentOf(name: PlainButton, props: PlayerLayoutProps): ButtonContent {
  const contents: Record<PlainButton, ButtonContent> = {
    back: [faArrowLeft, 'back', props.onBack],
    hide: [faChevronDown, 'hide', props.onClose],
    previous: [faBackwardStep, 'previous', props.onPrevious],
    next: [faForwardStep, 'next', props.onNext],
    rewind: [faRotateLeft, 'rewind', props.onRewind],
    forward: [faRotateRight, 'forward', props.onForward],
    playpause: props.paused ? [faPlay, 'play', props.onPlayPause] : [faPause, 'pause', props.onPlayPause],
    purchase: [isPhone() || isTablet() ? faCoins : rectangleHistory, 'purchase_option', props.showPayPerView],
    unlock: [faLock, 'parental_control', props.showParental],
    list: listButtonContent(props),
    settings: [faGear, 'settings', props.showSettings],
    fullscreen: [props.isFullScreen ? faCompress : faExpand, 'fullscreen', props.toggleFullScreen],
  }
  return contents[name]
}

/**
 * The radius is half of the width and height, 25 of 50, which makes the button a circle. Change
 * the three together.
 */
const pwaDownloadProps = () => ({
  isOverImage: true,
  backgroundColor: 'rgba(255, 255, 255, 0.1)',
  style: { width: s(50), height: s(50), borderRadius: s(25) },
})

type Props = {
  name: ControlButtonKey | TrailingButtonKey
  /** "web": the look in a phone's browser. */
  variant: 'round' | 'wide' | 'web'
  /**
   * Supplies the handlers, the styling and the title; without a title the favorite and download
   * buttons aren't drawn.
   */
  layout: PlayerLayoutProps
  /** Whether the button has the preferred focus. */
  isFirst: boolean
  onFocus?: () => void
  onBlur?: () => void
}

/**
 * The special names must be handled before the lookup, which has no entries for them.
 */
export function RowButton({ name, variant, layout, isFirst, onFocus, onBlur }: Props) {
  const { styling, title, playerHandle } = layout
  // Shared by all buttons but the download button, which takes its own set of props. The name
  // doubles as the focus key, so renaming a control also changes the key by which the focus finds
  // it.
  const common = {
    styling,
    hasPreferredFocus: isFirst,
    onFocus,
    onBlur,
    focusOptions: { focusKey: name, guarded: name === 'back' },
  }
  // The button acts on the title's item, so nothing is drawn until there is a title.
  if (name === 'favorite')
    return title && <FavoriteButton item={title.item} isPwaStyle={variant === 'web'} {...common} />
  if (name === 'casting') return <CastingButton playerHandle={playerHandle} {...common} />
  // Needs both the item, as the collection, and the unit, as the asset to download. `isFirst`,
  // `onFocus` and `onBlur` aren't passed on, so they have no effect for this name.
  if (name === 'download') {
    return (
      title && (
        <DownloadButton
          styling={styling}
          mediaCollection={title.item}
          mediaAsset={title.unit}
          {...(variant === 'web' ? pwaDownloadProps() : { variant: 'videoPlayer' })}
          removeConfirmHost={{ portalHostName: 'player-portal-host' }}
        />
      )
    )
  }
  const [icon, text, onPress] = buttonContentOf(name, layout)
  // `common` is spread first and the looked-up icon and handler are added, so the three looks
  // below differ just in component and text.
  const buttonProps = { ...common, icon, onPress }
  if (variant === 'web') return <PWARound {...buttonProps} text={text} context="player" />
  if (variant === 'round') return <RoundPlayerButton {...buttonProps} text={text} noMargin />
  // The wide full screen button shows its icon without text; the accessibility label still names
  // it for screen readers.
  return (
    <PlayerWideButton
      {...buttonProps}
      text={name === 'fullscreen' ? undefined : text}
      accessibilityLabel={getTranslation(text)}
    />
  )
}
