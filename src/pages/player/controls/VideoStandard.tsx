/*
 * Lays the controls over the whole picture: title block and corner at the top, then an optional
 * programme strip, the seek bar and the button row. The player store decides what is hidden, as
 * ads and thumbnails remove the title and ads remove the strip. The strip reports when it is
 * entered, and that state moves the buttons out of its way through a class. The button row reaches
 * the corner through a shared ref.
 */
import { useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { isPageZoomed, s } from '../../../base/app/layout/sizes'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import { ControlsEPG } from '../../../elements/epg/inPlayer/ControlsEPG'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { TopRight, type TopRightHandle } from './corner/TopRight'
import type { PlayerLayoutProps } from './layoutProps'
import { PlayerButtonRow } from './PlayerButtonRow'
import { usePlayerInset } from './playerInset'
import { useRaisedSubtitles } from './raisedSubtitles'
import { hasGuide } from './rowButtons'
import { ScrubberStandard } from './scrubber/ScrubberStandard'
import { useScrubberProps } from './scrubber/useScrubberProps'
import { TitleInfo } from './TitleInfo'

export function VideoStandard(props: PlayerLayoutProps) {
  const { title, styling, resetControlsTimeout } = props
  const inset = usePlayerInset()
  // Filled by `TopRight` and handed to the button row. It is null while there is no title.
  const corner = useRef<TopRightHandle>(null)
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  const bar = useScrubberProps(props)
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  // Set by the strip through `onEnteredChange`. It is used together with `hasStrip`, so the
  // buttons come back when the strip goes away, even if the last report was that it had been
  // entered.
  const [isInStrip, setInStrip] = useState(false)
  // Wraps the strip as well as the bar and the buttons, so the element given to
  // `useRaisedSubtitles` includes the strip's height.
  const lowerControls = useRef<HTMLDivElement>(null)
  useRaisedSubtitles(lowerControls)
  // An enlarged page hides the programme strip, which would cover the title.
  const hasStrip = hasGuide(props.type) && !adsPlaying && !isPageZoomed()
  // The title's wrapper stays in place when the title is hidden. It grows to fill the row, and
  // without it the corner would move to the left. Its base width of `s(200)` decides when the
  // corner no longer fits beside it and wraps.
  return (
    <View
      testID="player_layout_standard"
      pointerEvents="box-none"
      style={[
        StyleSheet.absoluteFill,
        { paddingHorizontal: inset, paddingTop: s(34), paddingBottom: s(isTV() ? OVERSCAN.vertical : 14) },
      ]}
    >
      {/* On a narrow screen the corner may wrap below the title. */}
      <View
        pointerEvents="none"
        style={{
          flex: 1,
          flexDirection: 'row',
          flexWrap: 'wrap',
          alignItems: 'flex-start',
          alignContent: 'flex-start',
          gap: s(24),
        }}
      >
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: s(200), minWidth: 0 }}>
          {title && !adsPlaying && !thumbnailsVisible && <TitleInfo title={title} styling={styling} />}
        </View>
        {title && <TopRight title={title} isPlaylist={props.isPlaylist} styling={styling} handle={corner} />}
      </View>
      <View ref={lowerControls} pointerEvents="box-none">
        {hasStrip && (
          <ControlsEPG
            styling={styling}
            actions={props.guideActions}
            onEnteredChange={setInStrip}
            resetControlsTimeout={resetControlsTimeout}
          />
        )}
        {bar && <ScrubberStandard {...bar} />}
        <View className={hasStrip && isInStrip ? 'player-buttons player-buttons-away' : 'player-buttons'}>
          <PlayerButtonRow {...props} corner={corner} />
        </View>
      </View>
    </View>
  )
}
