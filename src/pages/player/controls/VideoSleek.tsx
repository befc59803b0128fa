/*
 * Lays the controls over the whole picture, with the corner tags or card at the top and a block of
 * title line, seek bar and buttons at the bottom. The button row and the corner are siblings, so
 * they are linked by a ref: the corner fills it with its handle and the row receives it.
 */
import { useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { TopRight, type TopRightHandle } from './corner/TopRight'
import type { PlayerLayoutProps } from './layoutProps'
import { PlayerButtonRow } from './PlayerButtonRow'
import { usePlayerInset } from './playerInset'
import { useRaisedSubtitles } from './raisedSubtitles'
import { ScrubberStandard } from './scrubber/ScrubberStandard'
import { useScrubberProps } from './scrubber/useScrubberProps'
import { TitleLine } from './TitleLine'

export function VideoSleek(props: PlayerLayoutProps) {
  const { title, styling } = props
  // Null until `TopRight` is mounted, which needs a title, so users of the ref must allow for
  // null.
  const corner = useRef<TopRightHandle>(null)
  const inset = usePlayerInset()
  const bar = useScrubberProps(props)
  const lowerControls = useRef<HTMLDivElement>(null)
  useRaisedSubtitles(lowerControls)
  // Passed into the seek bar when there is one and drawn on its own otherwise, so the title stays
  // visible without a bar.
  const heading = title && <TitleLine title={title} styling={styling} />
  return (
    <View
      testID="player_layout_sleek"
      pointerEvents="box-none"
      style={[
        StyleSheet.absoluteFill,
        {
          justifyContent: 'space-between',
          paddingHorizontal: inset,
          paddingTop: s(34),
          paddingBottom: s(isTV() ? OVERSCAN.vertical - 6 : 8),
        },
      ]}
    >
      <View pointerEvents="none" style={{ alignItems: 'flex-end' }}>
        {title && <TopRight title={title} isPlaylist={props.isPlaylist} styling={styling} handle={corner} />}
      </View>
      <View ref={lowerControls}>
        {bar ? <ScrubberStandard {...bar} heading={heading} /> : <View style={{ marginBottom: s(8) }}>{heading}</View>}
        <PlayerButtonRow {...props} corner={corner} />
      </View>
    </View>
  )
}
