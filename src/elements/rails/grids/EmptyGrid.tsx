import { useEffect, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { EmptyStateButton } from '../../../kit/components/buttons/EmptyStateButton'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { useFocusableLoaderDismiss } from '../../../kit/components/FocusableLoader'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { CategoryParametersModal } from '../../playlists/dialogs'
import { getIsCategoryCustom } from './data'
import type { GridStyling } from './geometry'

/** On these details pages, an empty grid shows no message. */
const SCREENS_WITHOUT_MESSAGE: readonly string[] = [
  ScreenNames.Seasons,
  ScreenNames.Course,
  ScreenNames.Movie,
  ScreenNames.Program,
]

type Props = { name: string; styling: GridStyling; firstFocus: FirstFocusToken }

export function EmptyGrid({ name, styling, firstFocus }: Props) {
  const screenName = useCurrentScreenName()
  const { left } = useNavigationClearance()
  const dismissLoader = useFocusableLoaderDismiss()
  useEffect(dismissLoader, [dismissLoader])
  // The message can only take the page's first focus: later, the viewer may be typing or choosing a category.
  const [takesFocus] = useState(firstFocus.value)
  useEffect(() => firstFocus.consume(), [firstFocus])

  const hidesMessage = SCREENS_WITHOUT_MESSAGE.includes(screenName)
  const text = screenName === ScreenNames.Recordings ? 'no_recordings' : 'no_content'
  const isCustomCategory = useContentStore(() => getIsCategoryCustom(screenName))
  return (
    <FocusGroup
      testID={`${name}_no_content_view_container`}
      nextFocusLeft="side-menu"
      nextFocusDown={MENU_BELOW}
      style={{
        flexGrow: 1,
        alignItems: 'center',
        justifyContent: 'center',
        marginLeft: left + s(50),
        marginRight: s(50),
        backgroundColor: styling.placement?.background_color,
      }}
    >
      {hidesMessage ? null : isCustomCategory ? (
        <AddTitles name={name} takesFocus={takesFocus} />
      ) : (
        <EmptyStateButton text={text} testIDPrefix={`${name}_${text}`} hasPreferredFocus={takesFocus} />
      )}
    </FocusGroup>
  )
}

/** Offers to add items to a category that the viewer has created. */
function AddTitles({ name, takesFocus }: { name: string; takesFocus: boolean }) {
  const [isOpen, setOpen] = useState(false)
  return (
    <View testID="_no_content_container" style={{ alignItems: 'center', gap: s(10) }}>
      <Text
        testID={testID(name, 'no_content', 'message')}
        style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg'), textAlign: 'center' }}
      >
        {getTranslation('no_content')}
      </Text>
      <FormButton
        testID="_add_content_button"
        label="add_content"
        focusKey="add-content-button"
        hasPreferredFocus={takesFocus}
        width={getRealWidth() * (isPhone() ? 0.8 : 0.3)}
        onPress={() => setOpen(true)}
      />
      {isOpen && <CategoryParametersModal menu="addContent" onPressClose={() => setOpen(false)} />}
    </View>
  )
}
