// The controls of the video player in a phone's browser.
import { useRef } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import { isPagePortrait } from '../../../base/host/window/pageRotation'
import { getRatings } from '../../../elements/tiles/tags/ratings'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { ageRatingOf } from './corner/TopRight'
import type { PlayerLayoutProps } from './layoutProps'
import { usePlayerInset } from './playerInset'
import { RowButton } from './RowButton'
import { useRaisedSubtitles } from './raisedSubtitles'
import type { ControlButtonKey, TrailingButtonKey } from './rowButtons'
import { ScrubberStandard } from './scrubber/ScrubberStandard'
import { useScrubberProps } from './scrubber/useScrubberProps'
import { TitleInfo } from './TitleInfo'
import { TitleLine } from './TitleLine'
import { useRowButtons } from './useRowButtons'

/**
 * The order here is the order on screen: `transportButtons` filters this list and asks `controls`
 * just whether a name is present. If `controls` holds next, playpause and rewind, the row reads
 * rewind, playpause, next.
 */
const TRANSPORT_BUTTONS: readonly ControlButtonKey[] = ['previous', 'rewind', 'playpause', 'forward', 'next']
/**
 * A function, so the gap is computed on each call instead of once when the module loads.
 */
const row = () => ({ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: s(14) }) as const

export const PwaVideoPlayer = (props: PlayerLayoutProps) => <PhoneControls layout={props} />

/** The variant with a slim seek bar. */
export const PwaSleek = (props: PlayerLayoutProps) => <PhoneControls layout={props} isSleek />

/**
 * Lays out the back button and title on top, then the seek bar and two groups of buttons. In full
 * screen it covers its parent and the top row grows to push the rest down; otherwise it is part of
 * the page flow and scrolls when too tall. The sleek variant swaps the title block for a single
 * line and puts the times on the right.
 */
function PhoneControls({ layout, isSleek = false }: { layout: PlayerLayoutProps; isSleek?: boolean }) {
  const { title, styling, isFullScreen } = layout
  const inset = usePlayerInset()
  // Can be empty, in which case the heading is drawn alone in the place of the bar.
  const bar = useScrubberProps(layout)
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  // Thumbnails and, in full screen, an ad's progress need the title's room.
  const isTitleHidden = usePlayerStore(state => isFullScreen && state.adsPlaying) || thumbnailsVisible
  // Must stay on the block that holds both the seek bar and the buttons, as this is the element
  // handed to `useRaisedSubtitles`.
  const lowerControls = useRef<HTMLDivElement>(null)
  useRaisedSubtitles(lowerControls)
  const { controls, trailing, first } = useRowButtons(layout)
  // Serves as the callback of `map`, so it takes the name alone and ignores the index. The name is
  // also the React key, so a name may appear just once in a list.
  const button = (name: ControlButtonKey | TrailingButtonKey) => (
    <RowButton key={name} name={name} variant="web" layout={layout} isFirst={name === first} />
  )
  const transportButtons = TRANSPORT_BUTTONS.filter(name => controls.includes(name))
  // The back button has its own place beside the title, and this layout draws no hide button, so
  // both are left out here.
  const otherButtons = controls.filter(name => !TRANSPORT_BUTTONS.includes(name) && name !== 'back' && name !== 'hide')
  // Drawn in one of two places, never both: in the seek bar's heading in full screen, beside the
  // back button otherwise. `isTitleHidden` doesn't affect it.
  const titleLine = title && isSleek && <TitleLine title={title} styling={styling} />
  // Outside full screen the title is beside the back button: it wouldn't fit beside the times.
  const heading = isSleek ? <View style={{ flexShrink: 1, minWidth: 0 }}>{isFullScreen && titleLine}</View> : undefined
  // The full screen button is filtered out of `trailing` and added by hand, which keeps it last in
  // the group and present even if `trailing` lacks it.
  return (
    <View
      testID="player_layout_phone"
      pointerEvents="box-none"
      style={[
        isFullScreen ? StyleSheet.absoluteFill : { flex: 1, minHeight: 0, overflowY: 'auto' },
        { paddingHorizontal: inset, paddingVertical: s(16), gap: s(14) },
      ]}
    >
      <View
        pointerEvents="box-none"
        style={{ flexDirection: 'row', alignItems: 'flex-start', gap: s(14), flexGrow: isFullScreen ? 1 : 0 }}
      >
        {button('back')}
        <View pointerEvents="none" style={{ flex: 1, minWidth: 0, paddingTop: s(4) }}>
          {title && !isSleek && !isTitleHidden && (
            <>
              <TitleInfo title={title} styling={styling} />
              {!isFullScreen && getRatings({ ratings: ageRatingOf(title), fontSizeOverride: 'text-lg' })}
            </>
          )}
          {!isFullScreen && titleLine}
        </View>
      </View>
      <View ref={lowerControls} pointerEvents="box-none" style={{ gap: s(14) }}>
        {bar ? <ScrubberStandard {...bar} heading={heading} timePosition={isSleek ? 'right' : 'apart'} /> : heading}
        <FocusGroup
          testID="player_button_row"
          focusKey="player-button-row"
          // In portrait the buttons don't fit in one row.
          style={isFullScreen && !isPagePortrait() ? [row(), { flexWrap: 'wrap' }] : { gap: s(20), paddingTop: s(6) }}
        >
          <View style={[row(), { justifyContent: 'center' }]}>{transportButtons.map(button)}</View>
          <View style={[row(), { justifyContent: 'center', flexWrap: 'wrap' }]}>
            {[...otherButtons, ...trailing.filter(name => name !== 'fullscreen')].map(button)}
            {button('fullscreen')}
          </View>
        </FocusGroup>
      </View>
    </View>
  )
}
