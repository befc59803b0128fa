// The menu entry that opens the mini player, in several forms.
import { useEffect } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { colorShade } from '../../../kit/styles/colors'
import { AudioPlayingBarsIcon } from '../../../pages/audio/mini/AudioPlayingBarsIcon'
import { openMiniPlayer, preloadMiniPlayer } from '../../../pages/audio/mini/MiniPlayerHost'
import type { NowPlayingSlot } from '../../../pages/audio/swipe/nowPlaying'
import { useNowPlayingSlot } from '../../../pages/audio/swipe/useNowPlayingSlot'
import { NAV_DIMENSIONS } from '../dimensions'
import { closeDrawer, openDrawerOnKeyFocus } from '../drawer/useDrawerState'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import type { NowPlayingEntryProps } from './NowPlayingEntry'

type Props = { meta: NowPlayingSlot }

const ROW = { flexDirection: 'row', alignItems: 'center', overflow: 'hidden' } as const

export function MiniPlayerButton(props: NowPlayingEntryProps) {
  const meta = useNowPlayingSlot()
  useEffect(preloadMiniPlayer, [])
  if (!meta) return null
  if (props.form === 'round') return <RoundMiniPlayerButton {...props} meta={meta} />
  return (
    <ScrollTarget scrollTarget={0}>
      {props.form === 'drawer' ? <DrawerMiniPlayerButton meta={meta} /> : <LeftMiniPlayerButton meta={meta} />}
    </ScrollTarget>
  )
}

const entryOf = (menuName: string, { title, subtitle }: NowPlayingSlot) => ({
  menu: 'audio-miniplayer',
  isActive: false,
  onPress: openMiniPlayer,
  testID: testID(menuName, 'audio_miniplayer', 'button'),
  accessibilityLabel: `${getTranslation('accessibility_audio_mini_player')}: ${title}${subtitle && `, ${subtitle}`}`,
})

function DrawerMiniPlayerButton({ meta }: Props) {
  const { button, textColor, focusStyles } = useMenuEntryStyles()
  const borderWidth = focusStyles.focus.borderWidth ?? 0
  const size = s(NAV_DIMENSIONS.DRAWER_ITEM_SIZE)
  return (
    <MenuEntryPressable
      {...entryOf('drawer_menu', meta)}
      onFocus={openDrawerOnKeyFocus}
      onPress={() => {
        closeDrawer()
        openMiniPlayer()
      }}
      style={{
        ...ROW,
        gap: s(7),
        height: size,
        marginBottom: s(5),
        borderWidth,
        borderColor: 'transparent',
        borderRadius: button.borderRadius,
      }}
    >
      <View style={{ width: size - 2 * borderWidth, alignItems: 'center' }}>
        <AudioPlayingBarsIcon size={1.4 * getFontSize('text-sm')} color={textColor} />
      </View>
      <Names meta={meta} color={textColor} className="drawer-label" />
    </MenuEntryPressable>
  )
}

function LeftMiniPlayerButton({ meta }: Props) {
  const { button, textColor } = useMenuEntryStyles()
  return (
    <MenuEntryPressable
      {...entryOf('left_menu', meta)}
      style={{
        ...ROW,
        gap: s(20),
        height: s(35),
        marginHorizontal: s(3),
        marginVertical: s(1),
        paddingLeft: s(12),
        borderRadius: button.borderRadius,
        backgroundColor: button.backgroundColor,
      }}
    >
      <View style={{ width: s(20), alignItems: 'center' }}>
        <AudioPlayingBarsIcon size={1.3 * getFontSize('text-sm')} color={textColor} />
      </View>
      <Names meta={meta} color={textColor} />
    </MenuEntryPressable>
  )
}

function RoundMiniPlayerButton({ meta, iconSize, padding }: Props & { iconSize: number; padding: number }) {
  const { button, textColor, focusStyles } = useMenuEntryStyles()
  const backgroundColor = colorShade(button.backgroundColor, 95)
  return (
    <MenuEntryPressable
      {...entryOf('top_menu', meta)}
      style={[button, { borderWidth: focusStyles.focus.borderWidth ?? 0, borderRadius: 100, padding, backgroundColor }]}
    >
      <AudioPlayingBarsIcon size={iconSize} color={textColor} />
    </MenuEntryPressable>
  )
}

function Names({ meta: { title, subtitle }, color, className }: Props & { color: string; className?: string }) {
  return (
    <View className={className} style={{ flex: 1, paddingRight: s(4) }}>
      <Text numberOfLines={1} style={{ color, fontSize: getFontSize('text-sm'), fontWeight: 'bold' }}>
        {title}
      </Text>{' '}
      {subtitle !== '' && (
        <Text numberOfLines={1} style={{ color, fontSize: getFontSize('text-xs'), opacity: 0.75 }}>
          {subtitle}
        </Text>
      )}
    </View>
  )
}
