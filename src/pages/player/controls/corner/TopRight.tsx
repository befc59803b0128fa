// The player's upper right corner: tags of what is playing, or a card of the previous or next item.
import { type RefObject, useEffect, useImperativeHandle, useState } from 'react'
import { isPhone } from '../../../../base/app/device/platform'
import { Event } from '../../../../base/app/event'
import { getItemParentalRating } from '../../../../base/app/items/ageRating'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { getPlayerWidth, s } from '../../../../base/app/layout/sizes'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import { playerStore, usePlayerStore } from '../../../../base/app/stores/playerStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../../base/app/texts/toLocalizedUpperCase'
import type { PlayerDescriptor } from '../../../../base/schemas/descriptor/player'
import { getStatusColor } from '../../../../elements/tiles/tags/styles'
import { Image } from '../../../../kit/components/images/Image'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import type { Step } from '../../../../services/player/titles/neighbours'
import type { VideoTitle, VideoType } from '../../../../services/player/titles/videoTitle'
import { usePlayerInset } from '../playerInset'
import { type NeighbourCard, neighbourCardOf } from './neighbourCard'

/**
 * Lets a parent switch the corner's card without holding the state itself, so showing a card
 * doesn't redraw the whole layout.
 */
export type TopRightHandle = {
  /** Shows the card of the previous or next item. */
  show(step: Step): void
  /**
   * Takes the step so that a late call can't remove the card of the other direction.
   */
  hide(step: Step): void
}

type Props = {
  title: VideoTitle
  isPlaylist: boolean
  styling: PlayerDescriptor
  /**
   * Owned by the parent; `TopRight` fills it while mounted.
   */
  handle: RefObject<TopRightHandle | null>
}

/** How long before the end of a short the next one is announced. */
const ANNOUNCED_SECONDS = 20

/**
 * Picks one thing to show, in this order: nothing during ads, the next card when a short is about
 * to end, the card of the requested step, and otherwise the tags. A playlist has no tags, so its
 * corner is empty until a card is asked for.
 */
export function TopRight({ title, isPlaylist, styling, handle }: Props) {
  const [focusedStep, setFocusedStep] = useState<Step>()
  useImperativeHandle(handle, () => ({
    show: setFocusedStep,
    // When the focus moves from the previous to the next button, `show(1)` may run before
    // `hide(-1)`. The comparison then finds 1 shown and leaves it; clearing without it would
    // remove the new card.
    hide: step => setFocusedStep(shown => (shown === step ? undefined : shown)),
  }))
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  // In a playlist the next entry needn't be a short, so the announcement is left out there.
  const isShort = title.type === 'Shorts' && !isPlaylist
  const isEnding = useIsShortEnding(isShort)
  // Must stay below the hooks, which React requires to run in the same order on each render.
  if (adsPlaying) return null
  // The announcement wins over a requested card. Both 1 and -1 are truthy, so `!step` below means
  // that no card is wanted.
  const step = isEnding ? 1 : focusedStep
  if (!step) return isPlaylist ? null : <TagRow title={title} />
  // Offline, a short gets no card, and the corner is then left empty rather than going back to the
  // tags.
  const card = isShort && !isOnline ? undefined : neighbourCardOf(title.type, isPlaylist, step)
  return card ? <PrevNextCard card={card} step={step} color={styling.texts?.subtext_color || '#ffffff'} /> : null
}

/** Announces the next short while the controls are hidden. */
export function NextShort({ styling }: { styling: PlayerDescriptor }) {
  const inset = usePlayerInset()
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  // The type of the video isn't checked here, so this component belongs on screen just while a
  // short plays outside a playlist.
  const isEnding = useIsShortEnding(true)
  // Nothing is announced when there is no next short, as `neighbourCardOf` then returns undefined.
  const card = isEnding && isOnline ? neighbourCardOf('Shorts', false, 1) : undefined
  if (!card) return null
  return (
    <View
      pointerEvents="none"
      style={{ position: 'absolute', top: s(34), right: inset, textShadow: '0 0 6px #000000' }}
    >
      <PrevNextCard card={card} step={1} color={styling.texts?.subtext_color || '#ffffff'} />
    </View>
  )
}

/**
 * Follows the playing position and tells whether the end is near. Other types of video don't
 * subscribe, which spares them the work on each time update.
 */
function useIsShortEnding(isShort: boolean): boolean {
  const [isEnding, setEnding] = useState(false)
  useEffect(() => {
    if (!isShort) return
    // The value returned by `subscribe` becomes the effect's cleanup, which ends the subscription
    // on unmount or when `isShort` changes.
    return Event.subscribe('onPlayerTimeUpdate', position => {
      // The duration is read at each event, so a value that arrives late is still picked up. With
      // a duration of 60, position 30 leaves 30 and gives false, and position 45 leaves 15 and
      // gives true. A duration of 0 leaves nothing above zero, so it announces nothing.
      const left = playerStore.getState().duration - position
      setEnding(left > 0 && left <= ANNOUNCED_SECONDS)
    })
  }, [isShort])
  return isEnding
}

/**
 * Text keys of the status tag. `ageRatingOf` also uses the presence of an entry to decide where
 * the rating comes from, so adding a type here changes its rating too.
 */
const STATUS: Partial<Record<VideoType, string>> = { CatchupTV: 'replay', Channels: 'live', Recordings: 'recording' }

/**
 * For the types with a status the value is taken from the current programme, and is undefined
 * without one; for the others it is taken from the item. The phone layout uses it too.
 */
export const ageRatingOf = ({ type, item, program }: VideoTitle) =>
  STATUS[type] ? program?.p : getItemParentalRating(item)

/**
 * Draws the rating and the status, each just when it has a value, so the row can be empty.
 */
function TagRow({ title }: { title: VideoTitle }) {
  const { type } = title
  const status = STATUS[type]
  const rating = ageRatingOf(title)
  // These types have no status tag beside the rating, which gets a larger text.
  const isOnDemand = type === 'Movies' || type === 'Series' || type === 'Courses'
  return (
    <View testID="player_tags" style={{ flexDirection: 'row', flexShrink: 0 }}>
      {rating && <Tag text={rating} color="#000000" size={isOnDemand ? 'text-base' : 'text-sm'} />}
      {status && (
        <Tag
          text={toLocalizedUpperCase(getTranslation(status))}
          color={status === 'replay' ? getStatusColor('replay') || '#4169e1' : 'crimson'}
          size="text-sm"
        />
      )}
    </View>
  )
}

function Tag({ text, color, size }: { text: string; color: string; size: string }) {
  // The theme's radius is converted with `Number` and defaults to 0. Half of it is used, so a
  // radius of 8 becomes `s(4)`.
  const radius = useAppStore(state => Number(state.application.theme?.tags?.radius ?? 0))
  const fontSize = getFontSize(size)
  return (
    <View
      style={{
        marginLeft: s(5),
        paddingVertical: s(3),
        paddingHorizontal: s(7),
        borderRadius: s(radius / 2),
        backgroundColor: color,
      }}
    >
      <Text numberOfLines={1} style={{ color: '#ffffff', fontSize, lineHeight: 1.1 * fontSize, fontWeight: 'bold' }}>
        {text}
      </Text>
    </View>
  )
}

/** `width` is a share of the player's width, `image` a width and height in design units. */
const CARD_SIZES = {
  _channel: { width: 0.26, image: [50, 50] },
  _cam: { width: 0.2, image: [30, 35] },
  still: { width: 0.4, image: [130, 72] },
} as const

/**
 * Draws a header, a picture and up to three texts. The header's text key is put together from the
 * direction and the suffix: step 1 with "_episode" gives "next_episode", and step -1 with an empty
 * suffix gives "previous". Each combination needs a translation.
 */
function PrevNextCard({ card, step, color }: { card: NeighbourCard; step: Step; color: string }) {
  const { suffix, imageType, title, titleLines, description, number } = card
  // Channels and cameras have logos, which are shown whole with square corners; other pictures are
  // cropped to fill their frame.
  const isLogo = suffix === '_channel' || suffix === '_cam'
  // Suffixes without a size of their own, including the empty one of playlists, use the size for
  // stills.
  const { width, image } = CARD_SIZES[isLogo ? suffix : 'still']
  const [imageWidth, imageHeight] = image
  // The picture is requested in the size in which it is drawn. Without an image the address stays
  // empty.
  const uri =
    card.image &&
    getCorrectStoragePrefix({
      imageUrl: card.image,
      contentType: imageType,
      width: s(imageWidth),
      height: s(imageHeight),
    })
  const textStyle = (size: string) => ({ color, fontSize: getFontSize(size), lineHeight: 1.3 * getFontSize(size) })
  // The card's width is a share of the player's, so a still's card is 400 wide in a player of
  // 1000, up to 92% of the window. The address is the picture's key, so a new address mounts a new
  // `Image` instead of reusing the old one.
  return (
    <View
      testID="player_step_card"
      className="player-fade-in"
      style={{ width: width * getPlayerWidth(), maxWidth: '92vw', marginLeft: 'auto' }}
    >
      <Text
        numberOfLines={1}
        style={[textStyle(isPhone() ? 'text-xs' : 'text-sm'), { textAlign: 'right', fontWeight: 'bold', opacity: 0.6 }]}
      >
        {toLocalizedUpperCase(getTranslation(`${step > 0 ? 'next' : 'previous'}${suffix}`))}
      </Text>
      <View
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(isLogo ? 20 : 14),
          marginTop: s(3),
          padding: s(10),
          borderRadius: s(4),
          backgroundColor: '#2a2a30e0',
        }}
      >
        <Image
          key={uri}
          uri={uri}
          contentFit={isLogo ? 'contain' : 'cover'}
          style={{ flexShrink: 0, width: s(imageWidth), height: s(imageHeight), borderRadius: isLogo ? 0 : s(4) }}
        />
        <View style={{ flex: 1, minWidth: 0 }}>
          {number && (
            <Text numberOfLines={1} style={textStyle(isPhone() ? 'text-lg' : 'text-2xl')}>
              {number}
            </Text>
          )}
          <Text numberOfLines={titleLines} style={textStyle(isLogo ? 'text-sm' : 'text-base')}>
            {title}
          </Text>
          {description && (
            <Text numberOfLines={isLogo ? 1 : 3} style={[textStyle('text-sm'), { opacity: isLogo ? 0.6 : 0.85 }]}>
              {description}
            </Text>
          )}
        </View>
      </View>
    </View>
  )
}
