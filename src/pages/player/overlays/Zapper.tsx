// Shown while the viewer changes channels: a card of the chosen channel, or the number that is being typed.
import { getCorrectName } from '../../../base/app/items/itemNames'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { contentStore, getChannelBundles } from '../../../base/app/stores/contentStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { Image } from '../../../kit/components/images/Image'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { wrapIndex } from '../../../services/player/titles/neighbours'
import { airtimeLine, channelLine } from '../controls/titleTexts'
import { PlayerText } from '../PlayerText'
import type { Session } from '../session/session'

const panel = { borderRadius: 8, backgroundColor: 'rgba(48, 48, 54, 0.92)' }

export function Zapper({ session }: { session: Session }) {
  const { zapperIndex, osdNumber } = session.store()
  if (osdNumber === undefined) return zapperIndex !== undefined && <ZapperOverlay zapperIndex={zapperIndex} />
  const cornerStyle = {
    position: 'absolute',
    top: s(34),
    right: s(48),
    minWidth: s(80),
    alignItems: 'center',
    padding: s(10),
  } as const
  return (
    <View testID="player_channel_number" pointerEvents="none" style={[panel, cornerStyle]}>
      <PlayerText size="text-5xl" bold>
        {osdNumber}
      </PlayerText>
    </View>
  )
}

function ZapperOverlay({ zapperIndex }: { zapperIndex: number }) {
  const clock = useDeviceStore(state => state.clockSetting)
  const tags = useAppStore(state => state.application.theme?.tags)
  const { itemList, itemIndex, categoryIndex } = contentStore.getState().channelNav
  const channel = itemList[wrapIndex(itemIndex + zapperIndex, itemList.length)]
  if (!channel) return null
  const program = findCurrentChannelProgram(channel).program ?? undefined
  const category = getChannelBundles().categories[categoryIndex]
  const categoryName = category && getCorrectName(category)
  const imageUrl = channel.images?.square
  const logo = imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: 'Channels', height: s(57) })
  const tag = { color: tags?.color, backgroundColor: tags?.background, borderRadius: s(Number(tags?.radius ?? 0)) / 2 }
  return (
    <View
      pointerEvents="none"
      style={[
        StyleSheet.absoluteFill,
        { alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000a3' },
      ]}
    >
      <View testID="player_zapper" style={[panel, { flexDirection: 'row', alignItems: 'center', padding: s(20) }]}>
        <Image key={logo} uri={logo} contentFit="contain" style={{ width: s(98), height: s(57), marginRight: s(20) }} />
        <View style={{ width: s(200), minHeight: s(76) }}>
          <PlayerText size="text-lg" bold numberOfLines={1} style={{ marginBottom: s(4) }}>
            {channelLine(channel)}
          </PlayerText>
          <PlayerText size="text-base" numberOfLines={1} style={{ marginBottom: s(8), opacity: 0.8 }}>
            {airtimeLine(program, `dd ${clock}`)}
          </PlayerText>
          <PlayerText size="text-base" numberOfLines={2}>
            {program?.n}
          </PlayerText>
        </View>
        <View
          style={{ alignSelf: 'stretch', alignItems: 'flex-end', justifyContent: 'space-between', marginLeft: s(12) }}
        >
          <View>
            {categoryName && (
              <PlayerText
                size="text-sm"
                numberOfLines={1}
                style={[tag, { maxWidth: s(90), paddingHorizontal: s(6), paddingVertical: s(2) }]}
              >
                {categoryName}
              </PlayerText>
            )}
          </View>
          <ActivityIndicator color="#ffffff" size={s(18)} />
        </View>
      </View>
    </View>
  )
}
