// The player of a phone's browser. Held upright, the picture stands at the top and everything else always below it; on
// the whole screen the same controls lie over it.
import { useRef } from 'react'
import { s } from '../../app/layout/sizes'
import { usePlayerStore } from '../../app/stores/playerStore'
import { FocusGroup } from '../../focus/FocusGroup'
import { StyleSheet, View } from '../../focus/primitives'
import { isPageUpright } from '../../host/window/pageRotation'
import { getRatings } from '../../tiles/tags/ratings'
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

const MOVING: readonly ControlButtonKey[] = ['previous', 'rewind', 'playpause', 'forward', 'next']
const row = () => ({ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: s(14) }) as const

export const PwaVideoPlayer = (props: PlayerLayoutProps) => <PhoneControls layout={props} />

/** One line names the title, over a slim bar. */
export const PwaSleek = (props: PlayerLayoutProps) => <PhoneControls layout={props} isSleek />

function PhoneControls({ layout, isSleek = false }: { layout: PlayerLayoutProps; isSleek?: boolean }) {
  const { title, styling, isFullScreen } = layout
  const inset = usePlayerInset()
  const bar = useScrubberProps(layout)
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  // Over the picture, thumbnails and the ad's notice take its place.
  const isTitleAway = usePlayerStore(state => isFullScreen && state.adsPlaying) || thumbnailsVisible
  const lowerControls = useRef<HTMLDivElement>(null)
  useRaisedSubtitles(lowerControls, !thumbnailsVisible)
  const { controls, lists, first } = useRowButtons(layout)
  const button = (name: ControlButtonKey | TrailingButtonKey) => (
    <RowButton key={name} name={name} look="web" layout={layout} isFirst={name === first} />
  )
  const moving = MOVING.filter(name => controls.includes(name))
  const others = controls.filter(name => !MOVING.includes(name) && name !== 'back' && name !== 'hide')
  const titleLine = title && isSleek && <TitleLine title={title} styling={styling} />
  // Held upright, the line beside the times would be too short for it.
  const heading = isSleek ? <View style={{ flexShrink: 1, minWidth: 0 }}>{isFullScreen && titleLine}</View> : undefined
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
          {title && !isSleek && !isTitleAway && (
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
          // Upright, one row has no room for all.
          style={isFullScreen && !isPageUpright() ? [row(), { flexWrap: 'wrap' }] : { gap: s(20), paddingTop: s(6) }}
        >
          <View style={[row(), { justifyContent: 'center' }]}>{moving.map(button)}</View>
          <View style={[row(), { justifyContent: 'center', flexWrap: 'wrap' }]}>
            {[...others, ...lists.filter(name => name !== 'fullscreen')].map(button)}
            {button('fullscreen')}
          </View>
        </FocusGroup>
      </View>
    </View>
  )
}
