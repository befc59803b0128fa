import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { ServiceEntry } from './serviceEntries'

type Props = { entries: readonly ServiceEntry[]; isBusy: boolean; onChoose: (appId: string) => void }

/** A row of tiles, which wraps on phones. */
export function ServiceTiles({ entries, isBusy, onChoose }: Props) {
  const { width } = useRealDimensions()
  const { appId } = authStore.getState()
  const preferredEntry = entries.find(({ appid }) => appid && appid === appId) ?? entries[0]
  const size = { width: width * (isPhone() ? 0.9 : 1), maxWidth: '100%', minHeight: s(isPhone() ? 280 : 170) }
  if (isBusy) {
    return (
      <FocusPressable
        testID="services_loading"
        focusOptions={{ focusKey: 'services-loading', hasPreferredFocus: true }}
        style={{ ...size, alignItems: 'center', justifyContent: 'center' }}
      >
        <ActivityIndicator color={ON_PAGE_COLOR} />
      </FocusPressable>
    )
  }
  return (
    <ScrollView
      testID="services_nested_apps_container"
      horizontal={!isPhone()}
      style={{ width: size.width, maxWidth: size.maxWidth }}
      contentContainerStyle={
        isPhone()
          ? { minHeight: size.minHeight, flexDirection: 'row', flexWrap: 'wrap', alignContent: 'center', ...centred }
          : // Space for the focused tile, which may grow.
            { width: 'max-content', minWidth: '100%', paddingVertical: s(10), paddingHorizontal: s(28), ...centred }
      }
    >
      {entries.map((entry, index) => (
        <Tile key={entry.appid ?? index} {...entry} hasPreferredFocus={entry === preferredEntry} onChoose={onChoose} />
      ))}
    </ScrollView>
  )
}

const centred = { justifyContent: 'center' }

type TileProps = ServiceEntry & { hasPreferredFocus: boolean; onChoose: (appId: string) => void }

function Tile({ name = '', appid = '', image, hasPreferredFocus, onChoose }: TileProps) {
  const { header, components } = useAppStore(state => state.application.authentication?.services) ?? {}
  const { borderRadius } = buttonLookById(components?.button?._id).box
  const [width, height] = isPhone() ? [140, 80] : [160, 100]
  return (
    <View
      testID={`nested_app_${appid}_container`}
      style={{ width: s(width), marginHorizontal: s(isPhone() ? 10 : 20), marginBottom: s(isPhone() ? 20 : 0) }}
    >
      <Pressable
        testID={`nested_app_${appid}`}
        accessibilityLabel={name}
        animatorOptions={useFocusStyles({ elementType: 'Rails' })}
        focusOptions={{ focusKey: `service-${appid}` }}
        hasPreferredFocus={hasPreferredFocus}
        onPress={() => onChoose(appid)}
        style={{ height: s(height), borderRadius, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.06)' }}
      >
        <Image uri={image} contentFit="contain" style={{ width: '100%', height: '100%' }} />
      </Pressable>
      {/* The name can be tapped, too. */}
      <FocusPressable focusable={false} onPress={() => onChoose(appid)}>
        <Text
          testID={`nested_app_${appid}_text_label`}
          numberOfLines={2}
          style={{
            marginTop: s(10),
            color: header?.title_color,
            fontSize: getFontSize(isPhone() ? 'text-base' : 'text-lg'),
            textAlign: 'center',
          }}
        >
          {name}
        </Text>
      </FocusPressable>
    </View>
  )
}
