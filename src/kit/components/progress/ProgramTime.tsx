import dayjs from 'dayjs'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { View } from '../../focus/primitives'
import { colorShade } from '../../styles/colors'
import { Text } from '../texts/Text'

/** The time of a programme, such as "Monday 20:30-21:30". `start` and `end` are in Unix seconds. */
export function ProgramTime({ start, end }: { start: number; end: number }) {
  const clock = useDeviceStore(state => state.clockSetting)
  const tags = useAppStore(state => state.application.theme?.tags)
  const time = (seconds: number, pattern: string) => dayjs.unix(seconds).format(pattern)
  return (
    <View
      testID="helpers_time_view_container"
      style={{
        marginRight: s(3),
        paddingHorizontal: s(3),
        borderRadius: s(Number(tags?.radius ?? 0)) / 2,
        backgroundColor: colorShade(tags?.background ?? '#333333', 30),
      }}
    >
      <Text
        testID="helpers_time_text_label"
        style={{ margin: s(2), color: tags?.color ?? '#ffffff', fontSize: getFontSize('text-sm') }}
      >
        {`${time(start, `dddd ${clock}`)}-${time(end, clock)}`}
      </Text>
    </View>
  )
}
