import { isPhone, isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { getWhoIsWatchingKey, type ProfilesLayoutProps, pickerEntryKey } from './entries'
import { usePickerBottomInset, usePickerSizes } from './look'
import { AddProfileSubheader, EditToggle, PickerTitle } from './PickerTexts'
import { RenderProfile } from './RenderProfile'

/** Space in design units above and below the tiles, which grow when they get the focus. */
const FOCUS_MARGIN = 14

/** One row of tiles at the bottom of the screen, under the title. */
export function HorizontalLayout(picker: ProfilesLayoutProps) {
  const { profiles, isAddProfileFocused } = picker
  const { width, stackedName } = usePickerSizes()
  const gap = s(4)
  // Five tiles, and enough of a sixth to show that the row goes on.
  const maxWidth = isPhone() ? width : 5.3 * (stackedName + s(10)) + 4 * gap
  const bottom = usePickerBottomInset()
  // Keeps the edit buttons away from the edge of the screen, which some televisions cut off.
  const paddingBottom = isTV() ? s(OVERSCAN.vertical - FOCUS_MARGIN) : bottom
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'flex-end', paddingBottom }}>
      <View style={{ width: '100%', alignItems: 'center', marginBottom: isAddProfileFocused ? s(70) : 0 }}>
        <PickerTitle
          testID={testID('profiles_horizontal', 'header', 'label')}
          textKey={isAddProfileFocused ? 'profiles_add_profile_header' : getWhoIsWatchingKey()}
          size={isPhone() ? 'text-2xl' : 'text-3xl'}
        />
        {isAddProfileFocused && (
          <AddProfileSubheader testID={testID('profiles_horizontal', 'add_subheader', 'label')} size="text-2xl" />
        )}
      </View>
      <View style={{ maxWidth, marginBottom: isPhone() ? '15%' : 0 }}>
        <ScrollView
          horizontal
          scrollEnabled={profiles.length > (isPhone() ? 3 : 4)}
          contentContainerStyle={{
            gap,
            paddingVertical: s(FOCUS_MARGIN),
            paddingHorizontal: profiles.length === 1 ? s(15) : 0,
          }}
        >
          {profiles.map((item, index) => (
            <RenderProfile key={pickerEntryKey(item, index)} item={item} index={index} picker={picker} isInScrollView />
          ))}
        </ScrollView>
      </View>
      <EditToggle picker={picker} testID={testID('profiles_horizontal', 'edit_toggle', 'button')} />
    </View>
  )
}
