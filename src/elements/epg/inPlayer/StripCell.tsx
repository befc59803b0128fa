import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { isPhone } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import type { Store } from '../../../base/app/stores/createStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { View } from '../../../kit/focus/primitives'
import { airtime } from '../../../kit/modals/questions/airtime'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersReplay } from '../../../services/content/guide/replay'
import { LiveTag, ReplayTag } from '../../tiles/tags/LiveTag'

/** A store, so that a move of the selection doesn't re-render the other cells. */
export type StripSelection = Store<{ index: number; focused: boolean }>

export const getCellHeight = () => s(isPhone() ? 48 : 70)

type Props = {
  /** Undefined for a channel without programmes. */
  program: EpgProgram | undefined
  index: number
  channel: ContentItem
  width: number
  color: string
  selection: StripSelection
  onMouseSelect: (index: number) => void
  onPress: (index: number) => void
}

export const StripCell = memo(function StripCell(props: Props) {
  const { program, index, channel, width, color, selection, onMouseSelect, onPress } = props
  const isSelected = selection(state => state.focused && state.index === index)
  const { borderColor, borderWidth } = useFocusStyles({ elementType: 'Rails' }).focus
  const border = borderWidth || s(2)
  return (
    <FocusPressable
      focusable={false}
      testID="player_epg_program_cell"
      aria-current={isSelected}
      onMouseMove={() => onMouseSelect(index)}
      onPress={() => onPress(index)}
      style={{
        flexDirection: 'row',
        width,
        height: getCellHeight(),
        overflow: 'hidden',
        backgroundColor: 'rgba(0, 0, 0, 0.6)',
        borderRadius: s(4),
        borderWidth: border,
        borderColor: isSelected ? borderColor || '#ffffff' : 'transparent',
      }}
    >
      <StripCellContent {...{ program, channel, color }} imageHeight={getCellHeight() - 2 * border} />
    </FocusPressable>
  )
})

type ContentProps = Pick<Props, 'program' | 'channel' | 'color'> & { imageHeight: number }

const StripCellContent = memo(function StripCellContent({ program, channel, color, imageHeight }: ContentProps) {
  const clock = useDeviceStore(state => state.clockSetting)
  const time = useMinuteClock(now => (!program || isOnAir(program, now) ? 'now' : Number(program.e) <= now && 'past'))
  const size = { width: (imageHeight * 16) / 9, height: imageHeight }
  const small = { color, fontSize: getFontSize('text-xs') }
  const imageUrl = program?.m || channel.images?.square
  return (
    <>
      <Image uri={getCorrectStoragePrefix({ imageUrl, contentType: 'Channels', ...size })} style={size} />
      <View style={{ position: 'absolute', top: s(3), left: s(3), maxWidth: size.width - s(6) }}>
        {time === 'now' && <LiveTag />}
        {time === 'past' && offersReplay(channel) && <ReplayTag />}
      </View>
      <View style={{ flex: 1, minWidth: 0, justifyContent: 'center', gap: s(2), paddingHorizontal: s(8) }}>
        <Text
          testID="player_epg_program_title"
          numberOfLines={1}
          style={{ color, fontSize: getFontSize('text-sm'), fontWeight: 'bold' }}
        >
          {program ? program.n : channel.name}
        </Text>
        {program && (
          <Text numberOfLines={1} style={{ ...small, fontWeight: 'bold' }}>
            {airtime(program, clock)}
          </Text>
        )}
        {program && !isPhone() && (
          <Text numberOfLines={2} style={small}>
            {program.d}
          </Text>
        )}
      </View>
    </>
  )
})
