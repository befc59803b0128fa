import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { useAudioStore } from '../../../services/audio/audioStore'
import { usePlayerInset } from '../../player/controls/playerInset'
import { PlayerText } from '../../player/PlayerText'

/** The operator's icon, and the name of the playing collection or station. */
export function AudioPlayerHeader({ rightInset = 0 }) {
  const icon = useAppStore(state => state.application.branding?.logos?.icon)
  const name = useAudioStore(state => state.contentState?.item?.name)
  const inset = usePlayerInset()
  return (
    <View
      testID="audio_landscape_header_logo_brand_view_container"
      pointerEvents="none"
      style={{
        position: 'absolute',
        top: s(isTV() ? OVERSCAN.vertical : 20),
        left: inset,
        right: inset + rightInset,
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(20),
      }}
    >
      {icon && (
        <Image
          uri={icon}
          contentFit="contain"
          testID="audio_landscape_brand_logo_icon_image"
          style={{ width: s(30), height: s(30) }}
        />
      )}
      <View testID="audio_landscape_app_name_info_view_container" style={{ flexShrink: 1 }}>
        <PlayerText testID="audio_landscape_text_label_8" size="text-base" bold numberOfLines={1}>
          {name}
        </PlayerText>
      </View>
    </View>
  )
}
