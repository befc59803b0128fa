/*
 * Shows the title of the video as a block of up to three texts: a small line above, the name, and
 * a description. `titleTexts` derives them from the title and the clock setting, and empty ones
 * take up no room. On a heavily zoomed page the name is smaller and the description is dropped.
 */
import { getFontSize } from '../../../base/app/layout/fontSize'
import { isPageHeavilyZoomed, s } from '../../../base/app/layout/sizes'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { VideoTitle } from '../../../services/player/titles/videoTitle'
import { titleTexts } from './titleTexts'

/** Keeps the texts legible over bright video. */
const textShadow = '0 1px 8px rgba(0, 0, 0, 0.6)'

/**
 * The name may take two lines and the line above it one; longer texts are cut off, which bounds
 * the height of the block.
 */
export function TitleInfo({ title, styling }: { title: VideoTitle; styling: PlayerDescriptor }) {
  // Reading the setting through the hook redraws the texts when it changes.
  const { above, name, description } = titleTexts(
    title,
    useDeviceStore(state => state.clockSetting),
  )
  // `||` rather than `??`, so an empty colour in the styling falls back to white too.
  const color = styling.texts?.title_color || '#ffffff'
  // The font size must be a number, since the description's line height is computed from it: a
  // size of 20 gives 28.
  const textStyle = { color, textShadow, fontSize: getFontSize('text-base') }
  return (
    <View testID="player_title_info" style={{ maxWidth: s(520), gap: s(4) }}>
      {above && (
        <Text numberOfLines={1} style={[textStyle, { fontWeight: 'bold', opacity: 0.85 }]}>
          {above}
        </Text>
      )}
      <Text
        numberOfLines={2}
        style={[
          textStyle,
          { fontWeight: 'bold', fontSize: getFontSize(isPageHeavilyZoomed() ? 'text-xl' : 'text-3xl') },
        ]}
      >
        {name}
      </Text>
      {description && !isPageHeavilyZoomed() && (
        <Text numberOfLines={2} style={[textStyle, { opacity: 0.85, lineHeight: 1.4 * textStyle.fontSize }]}>
          {description}
        </Text>
      )}
    </View>
  )
}
