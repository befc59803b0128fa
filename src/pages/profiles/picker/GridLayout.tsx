import { isPhone, isTV } from '../../../base/app/device/platform'
import { isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { getWhoIsWatchingKey, type ProfilesLayoutProps, pickerEntryKey } from './entries'
import { usePickerBottomInset, usePickerSizes } from './look'
import { AddProfileSubheader, EditToggle, PickerTitle, useHeaderPosition } from './PickerTexts'
import { RenderProfile } from './RenderProfile'

/** Rows of tiles in the middle of the screen. */
export function GridLayout(picker: ProfilesLayoutProps) {
  const { profiles, isAddProfileFocused } = picker
  const sizes = usePickerSizes()
  const columns = Math.min(sizes.columns, profiles.length)
  const avatar = isPhone() ? sizes.stackedAvatar : sizes.sideAvatar
  // Leaves space for the focused avatar, which grows.
  const cellHeight = isTV() ? avatar * 1.08 + 8 : avatar + s(20)
  const box = {
    width: columns * sizes.cellWidth,
    height: Math.min(sizes.height * 0.65, (cellHeight + s(10)) * Math.ceil(profiles.length / columns)),
    marginLeft: isPortraitLayout() ? 0 : s(80),
  }
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: usePickerBottomInset() }}>
      <View style={useHeaderPosition()}>
        <PickerTitle
          testID={testID('profiles_grid', 'header', 'label')}
          textKey={isAddProfileFocused ? 'profiles_add_profile_header' : getWhoIsWatchingKey()}
          size="text-2xl"
        />
        {isAddProfileFocused && (
          <AddProfileSubheader
            testID={testID('profiles_grid', 'add_subheader', 'label')}
            size={isPhone() ? 'text-base' : 'text-lg'}
          />
        )}
      </View>
      <View style={box}>
        <ItemSizeEvaluator
          key={`profiles-grid-${columns}`}
          type="grid"
          numColumns={columns}
          data={profiles}
          keyExtractor={pickerEntryKey}
          itemSeperatorSize={s(10)}
          estimatedItemSize={cellHeight}
          initialFocusIndex={picker.initialFocusIndex}
          renderItem={({ item, index }) => (
            <View style={{ minHeight: cellHeight }}>
              <RenderProfile item={item} index={index} picker={picker} />
            </View>
          )}
        />
      </View>
      <EditToggle picker={picker} testID={testID('profiles_grid', 'edit_toggle', 'button')} />
    </View>
  )
}
