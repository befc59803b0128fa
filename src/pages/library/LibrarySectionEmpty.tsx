import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getRealWidth, s } from '../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { testID } from '../../base/app/testId'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { useSignInButtonStyleId } from '../../kit/components/buttons/FormButton'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import { BACK_BUTTON_FOCUS_KEY, TYPES_FOCUS_KEY } from './LibrarySectionHeader'
import { goToTypeLabel } from './labels'
import { getLibraryEmptyKey, type Section } from './sections'

type Props = { section: Section; type: string; takesFocus: boolean }

/** Explains that a section is empty. */
export function LibrarySectionEmpty({ section, type, takesFocus }: Props) {
  const target = section === 'recordings' ? ScreenNames.TV_Guide : section === 'searches' ? ScreenNames.Search : type
  const look = buttonLookById(useSignInButtonStyleId())
  return (
    <Note testID="library_section_empty_message" text={getTranslation(getLibraryEmptyKey(section, type))}>
      <ButtonFrame
        testID={testID('library', 'empty', 'go_to', target)}
        accessibilityLabel={goToTypeLabel(target)}
        hasPreferredFocus={takesFocus}
        focusOptions={{ focusKey: 'library-empty-button', nextFocusUp: [TYPES_FOCUS_KEY, BACK_BUTTON_FOCUS_KEY] }}
        onPress={() => Navigation.navigate(target)}
        style={[
          look.box,
          { width: getRealWidth() * (isPhone() ? 0.8 : 0.3), height: s(isPhone() ? 46 : 40), marginTop: s(14) },
        ]}
      >
        <Text numberOfLines={1} style={[look.label, { fontSize: getFontSize('text-base') }]}>
          {goToTypeLabel(target)}
        </Text>
      </ButtonFrame>
    </Note>
  )
}

/** Unlike `LibrarySectionEmpty`, this has no button. */
export const NoContent = () => <Note testID="library_section_empty_text" text={getTranslation('no_content')} />

function Note({ testID, text, children }: { testID: string; text: string; children?: React.ReactNode }) {
  const { left } = useNavigationClearance()
  return (
    <View
      testID="library_section_empty_container"
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        paddingLeft: left,
        paddingBottom: useContentBottomPadding(),
      }}
    >
      <Text
        testID={testID}
        aria-label={text}
        style={{ maxWidth: '85%', color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg'), textAlign: 'center' }}
      >
        {text}
      </Text>
      {children}
    </View>
  )
}
