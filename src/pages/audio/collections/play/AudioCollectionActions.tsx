// The buttons that play or shuffle a whole collection.
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { s } from '../../../../base/app/layout/sizes'
import { a11yProps } from '../../../../base/app/testId'
import { DetailsActionButton } from '../../../../kit/components/buttons/DetailsActionButton'
import { DetailsButton } from '../../../../kit/components/buttons/DetailsButton'
import { View } from '../../../../kit/focus/primitives'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import {
  AUDIO_COLLECTION_PLAY_FOCUS_KEY,
  AUDIO_COLLECTION_SHUFFLE_FOCUS_KEY,
  SHUFFLE_ACTIVE_COLOR,
} from './collectionPlay'

/**
 * `showPlay` and `showShuffle` decide which buttons appear. The handlers are required in either
 * case, because the descriptions of both buttons are built together.
 */
type Props = {
  styling: DetailsStyling
  showPlay: boolean
  showShuffle: boolean
  /**
   * Changes the colour of the shuffle button's content, not whether the button is shown or what a
   * press does.
   */
  shuffleActive: boolean
  onPlay: () => void
  onShuffle: () => void
  testIDPrefix: string
}

/**
 * Describes both buttons once for the two layouts below, so that labels, icons and handlers stay
 * the same in both. Variant, focus keys and sizes differ between the layouts and are added there
 * after the spread.
 */
const buttonsOf = ({ styling, shuffleActive, onPlay, onShuffle, testIDPrefix }: Props) => ({
  play: {
    ...a11yProps([testIDPrefix, 'collection', 'play', 'button'], 'play'),
    styling,
    buttonKey: 'button',
    icon: faPlay,
    text: 'play',
    onPress: onPlay,
  } as const,
  shuffle: {
    ...a11yProps([testIDPrefix, 'collection', 'shuffle', 'button'], 'shuffle'),
    styling,
    buttonKey: 'button_2nd',
    icon: faShuffle,
    text: 'shuffle',
    contentColor: shuffleActive ? SHUFFLE_ACTIVE_COLOR : undefined,
    onPress: onShuffle,
  } as const,
})

/**
 * The layout for pages with focus navigation: the focus keys make the buttons reachable from the
 * rows through `AUDIO_LIST_NEXT_FOCUS_LEFT`. Buttons that don't fit in one line wrap.
 */
export function AudioCollectionActions(props: Props) {
  const { showPlay, showShuffle, testIDPrefix } = props
  // Without a button to show, not even the container is rendered, so it leaves no empty element in
  // the page.
  if (!showPlay && !showShuffle) return null
  const { play, shuffle } = buttonsOf(props)
  return (
    <View
      testID={`${testIDPrefix}_collection_actions`}
      style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: s(6) }}
    >
      {showPlay && (
        <DetailsButton {...play} variant="primary" focusOptions={{ focusKey: AUDIO_COLLECTION_PLAY_FOCUS_KEY }} />
      )}
      {showShuffle && (
        <DetailsButton
          {...shuffle}
          variant="icon-secondary"
          focusOptions={{ focusKey: AUDIO_COLLECTION_SHUFFLE_FOCUS_KEY }}
        />
      )}
    </View>
  )
}

/**
 * The narrow layout sets no focus keys. Each button has `flex: 1`, so two of them share the width
 * equally and a single one fills it.
 */
export function AudioCollectionActionsPortrait(props: Props) {
  const { showPlay, showShuffle, testIDPrefix } = props
  if (!showPlay && !showShuffle) return null
  const { play, shuffle } = buttonsOf(props)
  return (
    <View
      testID={`${testIDPrefix}_collection_actions`}
      style={{ flexDirection: 'row', justifyContent: 'center', gap: s(10), marginHorizontal: s(16) }}
    >
      {showPlay && <DetailsActionButton {...play} variant="primary" style={{ flex: 1 }} />}
      {showShuffle && <DetailsActionButton {...shuffle} variant="primary" style={{ flex: 1 }} />}
    </View>
  )
}
