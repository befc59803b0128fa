import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { getWhoIsWatchingKey, type ProfilesLayoutProps, pickerEntryKey } from './entries'
import { usePickerBottomInset, usePickerSizes } from './look'
import { AddProfileSubheader, EditToggle, PickerTitle, useHeaderPosition } from './PickerTexts'
import { RenderProfile } from './RenderProfile'

/** A column of tiles on the left or, on phones, in the middle. */
export function VerticalLayout(picker: ProfilesLayoutProps) {
  const { profiles, isAddProfileFocused } = picker
  const { width, height } = usePickerSizes()
  const maxHeight = height * (isPhone() ? 0.5 : 0.7)
  // A whole number of rows fits into the list.
  const rowHeight = maxHeight / Math.max(1, Math.round(maxHeight / (width * (isPhone() ? 0.35 : 0.11))))
  const list = {
    width: width * (isPhone() ? 0.3 : 0.25),
    height: Math.min(profiles.length * rowHeight, maxHeight),
    marginLeft: isPhone() ? 0 : width * 0.1,
    alignSelf: isPhone() ? 'center' : 'flex-start',
  } as const
  return (
    <View style={{ flex: 1, justifyContent: 'center', paddingBottom: usePickerBottomInset() }}>
      <View style={useHeaderPosition()}>
        {!isAddProfileFocused && (
          <PickerTitle
            testID={testID('profiles_vertical', 'header', 'label')}
            textKey={getWhoIsWatchingKey()}
            size="text-2xl"
          />
        )}
      </View>
      <View style={list}>
        <ItemSizeEvaluator
          type="row"
          data={profiles}
          keyExtractor={pickerEntryKey}
          itemSeperatorSize={s(10)}
          estimatedItemSize={rowHeight}
          initialFocusIndex={picker.initialFocusIndex}
          disableFocusGroup
          renderItem={({ item, index }) => (
            <View style={{ height: rowHeight - s(10), justifyContent: 'center' }}>
              <RenderProfile item={item} index={index} picker={picker} />
            </View>
          )}
        />
      </View>
      {isAddProfileFocused && (
        <View pointerEvents="none" style={[addPanel, { left: list.marginLeft + list.width }]}>
          <PickerTitle
            testID={testID('profiles_vertical', 'add_header', 'label')}
            textKey="profiles_add_profile_header"
            size="text-3xl"
          />
          <AddProfileSubheader
            testID={testID('profiles_vertical', 'add_subheader', 'label')}
            size="text-2xl"
            style={{ maxWidth: '80%' }}
          />
        </View>
      )}
      <EditToggle picker={picker} testID={testID('profiles_vertical', 'edit_toggle', 'button')} />
    </View>
  )
}

const addPanel = {
  position: 'absolute',
  top: '5%',
  bottom: '5%',
  right: 0,
  alignItems: 'center',
  justifyContent: 'center',
} as const
