// The standard layout: what plays at the top; the programme strip, the bar and the buttons at the bottom.
import { useState } from 'react'
import { isTV } from '../../app/device/platform'
import { OVERSCAN } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { usePlayerStore } from '../../app/stores/playerStore'
import { ControlsEPG } from '../../epg/inPlayer/ControlsEPG'
import { StyleSheet, View } from '../../focus/primitives'
import { useProgressStyles } from '../../styles/elementStyles'
import { isLive, spanOf } from '../service/titles/videoTitle'
import type { PlayerLayoutProps } from './layoutProps'
import { PlayerButtonRow } from './PlayerButtonRow'
import { usePlayerInset } from './playerInset'
import { hasGuide } from './rowButtons'
import { ScrubberStandard } from './scrubber/ScrubberStandard'
import { getLiveScrubberProps, getScrubberTheme, getVodScrubberProps } from './scrubber/scrubberRange'
import { TitleInfo } from './TitleInfo'

export function VideoStandard(props: PlayerLayoutProps) {
  const { title, styling, playerHandle, isStopped, onScrubberDrag, resetControlsTimeout } = props
  const inset = usePlayerInset()
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  const duration = usePlayerStore(state => state.duration)
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  const colors = useProgressStyles({ overrides: styling.override?.progress })
  const [isInStrip, setInStrip] = useState(false)
  const hasStrip = hasGuide(props.type) && !adsPlaying
  const span = spanOf(title?.programme)
  const hasBar = title && !adsPlaying && !isStopped && (span || !isLive(title.type))
  return (
    <View
      testID="player_layout_standard"
      pointerEvents="box-none"
      style={[
        StyleSheet.absoluteFill,
        { paddingHorizontal: inset, paddingTop: s(34), paddingBottom: s(isTV() ? OVERSCAN.vertical : 14) },
      ]}
    >
      <View pointerEvents="none" style={{ flex: 1 }}>
        {title && !adsPlaying && !thumbnailsVisible && <TitleInfo title={title} styling={styling} />}
      </View>
      {hasStrip && (
        <ControlsEPG
          styling={styling}
          actions={props.guideActions}
          onEnteredChange={setInStrip}
          resetControlsTimeout={resetControlsTimeout}
          keepControls={props.keepControls}
        />
      )}
      {hasBar && (
        <ScrubberStandard
          {...(span ? getLiveScrubberProps(span) : getVodScrubberProps(duration))}
          {...getScrubberTheme(colors)}
          playerHandle={playerHandle}
          onSlidingComplete={onScrubberDrag}
          resetControlsTimeout={resetControlsTimeout}
        />
      )}
      <View className={hasStrip && isInStrip ? 'player-buttons player-buttons-away' : 'player-buttons'}>
        <PlayerButtonRow {...props} />
      </View>
    </View>
  )
}
