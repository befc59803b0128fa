/*
 * Shows the name of the video and the smaller text that belongs above it side by side on one line.
 * It takes its texts from `titleTexts` and uses the same test ID as `TitleInfo`, so a layout
 * should draw one of the two.
 */
import { isPhone } from '../../../base/app/device/platform'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { View } from '../../../kit/focus/primitives'
import type { VideoTitle } from '../../../services/player/titles/videoTitle'
import { PlayerText } from '../PlayerText'
import { titleTexts } from './titleTexts'

export function TitleLine({ title, styling }: { title: VideoTitle; styling: PlayerDescriptor }) {
  const { above, name } = titleTexts(
    title,
    useDeviceStore(state => state.clockSetting),
  )
  const color = styling.texts?.title_color || '#ffffff'
  // When the line is too narrow, the smaller text gives way faster. With both texts equally wide
  // and 30 pixels missing, the name loses 10 and the other 20. `minWidth: 0` lets the whole line
  // shrink below its content.
  return (
    <View
      testID="player_title_info"
      style={{ flexDirection: 'row', alignItems: 'baseline', gap: '0.8em', flexShrink: 1, minWidth: 0 }}
    >
      <PlayerText size={isPhone() ? 'text-lg' : 'text-xl'} bold numberOfLines={1} style={{ flexShrink: 1, color }}>
        {name}
      </PlayerText>
      {above && (
        <PlayerText size="text-sm" numberOfLines={1} style={{ flexShrink: 2, color, opacity: 0.75 }}>
          {above}
        </PlayerText>
      )}
    </View>
  )
}
