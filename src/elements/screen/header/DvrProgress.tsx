// Shows how much of the quota for recordings the profile has used.
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { type RecordingEntry, recordingUsage } from './recordingUsage'

export function DvrProgress({ styling }: { styling: NonNullable<HeaderDescriptor['dvrprogress']> }) {
  const translate = useTranslation()
  const hours = useAppStore(({ product }) => Number(product?.services?.recordings?.hours) || 0)
  const recordings = useProfileStore(state => state.currentProfile.recordings)
  const colors = useAppStore(({ application }) => application.theme?.progresses)
  const { left } = useNavigationClearance()
  const { usedHours, percent } = recordingUsage(hours, recordings as readonly RecordingEntry[] | undefined)

  const { general, texts } = styling
  const inset = getContentInset('content')
  const id = 'dvrprogress_view_container'
  const text = {
    color: texts?.title_color === '' ? ON_PAGE_COLOR : texts?.title_color,
    fontSize: getFontSize('text-base'),
    fontWeight: texts?.title_bold ? 'bold' : 'normal',
  } as const
  return (
    <View testID={id} style={{ paddingLeft: left }}>
      <View
        testID={`${id}_2`}
        style={{
          width: getContentAreaWidth(2 * inset),
          height: s(40),
          marginHorizontal: inset,
          marginTop: s(Number(general?.margin_top ?? 0)),
          marginBottom: s(Number(general?.margin_bottom ?? 0)),
          backgroundColor: general?.background_color,
        }}
      >
        <View testID={`${id}_3`} style={{ flexDirection: 'row' }}>
          <View
            testID={`${id}_4`}
            style={{ height: s(40), justifyContent: 'center', paddingLeft: s(5), paddingRight: s(15) }}
          >
            <Text testID="dvrprogress_status_text" style={text}>
              {`${translate('hours_available')}: ${hours}`}
            </Text>
            <Text testID="dvrprogress_text_label_2" style={text}>
              {`${translate('hours_used')}: ${usedHours}`}
            </Text>
          </View>
          <View testID={`${id}_5`} style={{ flex: 1 }}>
            <View
              testID={`${id}_6`}
              style={{ flex: 1, flexDirection: 'row', margin: s(5), backgroundColor: colors?.base }}
            >
              <View testID={`${id}_7`} style={{ width: `${percent}%`, backgroundColor: colors?.progress }} />
            </View>
          </View>
        </View>
      </View>
    </View>
  )
}
