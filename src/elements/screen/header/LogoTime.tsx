// A bar for the operator's logo or for time and date, depending on the menu.
import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { isPhone, isWeb } from '../../../base/app/device/platform'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { getNavigatorStyling, type NavigatorStyling } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useBrandingLogo } from '../../../kit/styles/branding'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { useTopClearanceOwnedAbove } from '../../hero/heroCollapse'

dayjs.extend(localizedFormat)

export function LogoTime({ styling }: { styling: { general?: { background_color?: string } } }) {
  const navigator = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const logo = useBrandingLogo()
  const insets = useSafeAreaInsets()
  const clearance = useNavigationClearance()
  const isBelowMenu = useTopClearanceOwnedAbove()
  if (isPhone()) return null

  const [marginTop, paddingTop] = isBelowMenu ? [0, 0] : [clearance.top - insets.top, insets.top]
  return (
    <View testID="logotime_main_view_container" style={{ marginTop }}>
      <View
        testID="logotime_logo_view_container_2"
        style={{
          flexDirection: 'row',
          width: getContentAreaWidth(),
          height: s(40) + paddingTop,
          paddingTop,
          paddingLeft: clearance.left,
          backgroundColor: styling.general?.background_color,
          zIndex: 100,
        }}
      >
        <View testID="logotime_logo_view_container" style={{ flex: 1, justifyContent: 'center' }}>
          {navigator?.type === NAVIGATOR_TYPE.BOTTOM && (
            <Image
              uri={logo}
              contentFit="contain"
              testID="logotime_image_element"
              style={{ width: s(100), height: s(50), marginLeft: s(10) }}
            />
          )}
        </View>
        {isWeb() && navigator?.type === NAVIGATOR_TYPE.TOP && <Clock clock={navigator.clock ?? {}} />}
      </View>
    </View>
  )
}

/** The switches of the clock are strings in the descriptor. */
const isOn = (flag: string | undefined) => flag === 'true'

const lineStyle = (size: string, color: string | undefined, bold: string | undefined) =>
  ({ fontSize: getFontSize(size), color: color || ON_PAGE_COLOR, fontWeight: isOn(bold) ? 'bold' : 'normal' }) as const

function Clock({ clock }: { clock: NonNullable<NavigatorStyling['clock']> }) {
  const format = useDeviceStore(state => state.clockSetting)
  const time = useMinuteClock(now => dayjs.unix(now).format(format))
  const date = useMinuteClock(now => dayjs.unix(now).format('ll'))
  if (!isOn(clock.show_time) && !isOn(clock.show_date)) return null
  return (
    <View testID="logotime_view_container_4" style={{ flexDirection: 'row', marginRight: s(10) }}>
      <View
        testID="logotime_time_view_container"
        style={{ alignItems: 'center', justifyContent: 'center', marginTop: s(5), marginRight: s(5) }}
      >
        {isOn(clock.show_time) && (
          <Text testID="logotime_text_label" style={lineStyle('text-xl', clock.time_color, clock.time_bold)}>
            {time}
          </Text>
        )}
        {isOn(clock.show_date) && (
          <Text testID="logotime_date_text_label" style={lineStyle('text-base', clock.date_color, clock.date_bold)}>
            {date}
          </Text>
        )}
      </View>
    </View>
  )
}
