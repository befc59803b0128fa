import { isPhone, isTablet, isWeb } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { buildMetaLine, type MetaPart } from '../../../elements/tiles/texts/metaLine'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useIsOfflineAndNotCached } from '../../../services/downloads/cachedItems'
import { PlayerText } from '../../player/PlayerText'
import { usePlayingColor } from '../../player/playingColor'

type Props = Pick<PressableProps, 'focusOptions'> & {
  title: string
  time: string
  meta?: readonly MetaPart[]
  /** This unit is playing or paused. */
  isSelected: boolean
  /** The key under which the unit is downloaded. */
  itemId?: string
  onPress: () => void
}

export const songTileHeight = (): number => (isPhone() ? 60 : s(isWeb() ? 44 : 60))

export function SongTile({ title, time, meta = [], isSelected, itemId, onPress, focusOptions }: Props) {
  const isUnavailable = useIsOfflineAndNotCached(itemId)
  const playingColor = usePlayingColor()
  const metaLine = !isPhone() && buildMetaLine(meta)
  return (
    <Pressable
      testID="songtile_play_song_button"
      aria-current={isSelected || undefined}
      focusOptions={focusOptions}
      animatorOptions={useFocusStyles({ elementType: 'Rails' })}
      forbidScaleAnimation
      onPress={isUnavailable ? undefined : onPress}
      style={{
        height: songTileHeight(),
        marginHorizontal: isPhone() ? s(20) : 0,
        paddingHorizontal: s(12),
        justifyContent: 'center',
        borderRadius: s(4),
        backgroundColor: 'rgba(255, 255, 255, 0.15)',
        opacity: isUnavailable ? 0.5 : 1,
      }}
    >
      <View
        testID="songtile_title_time_info_view_container"
        style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}
      >
        <PlayerText
          testID="songtile_song_title_text"
          size={isTablet() ? 'text-base' : 'text-sm'}
          bold
          numberOfLines={1}
          style={[{ maxWidth: '70%' }, isSelected && { color: playingColor }]}
        >
          {title}
        </PlayerText>
        <PlayerText testID="songtile_song_duration_time_text" size="text-xs">
          {time}
        </PlayerText>
      </View>
      {metaLine && (
        <PlayerText
          testID="songtile_meta_credits_text"
          size={isTablet() ? 'text-sm' : 'text-xs'}
          numberOfLines={1}
          style={{ marginTop: s(6) }}
        >
          {metaLine}
        </PlayerText>
      )}
    </Pressable>
  )
}
