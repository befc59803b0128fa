import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { useState } from 'react'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getNavigatorStyling } from '../../base/app/layout/navigatorStyles'
import { getRealWidth, s } from '../../base/app/layout/sizes'
import { useFocusEffectBackHandler } from '../../base/app/routes/backHandler'
import { useAppStore } from '../../base/app/stores/appStore'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { Icon } from '../../kit/components/icons/Icon'
import { FocusPressable } from '../../kit/focus/FocusPressable'
import { StyleSheet, View } from '../../kit/focus/primitives'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { parseMeasures } from '../../kit/styles/measures'
import type { AccountAction } from '../../services/account/accountActions'
import { CurrentProfileAvatar, CurrentProfileName } from './CurrentProfile'
import type { SettingsEntry } from './entries'
import { isSettingsPage, type SettingsPage } from './pages'
import { RenderMenu } from './RenderMenu'
import { SelectedPage, useSelectedPage } from './SelectedPage'
import { useSettingsBottomPadding } from './useSettingsBottomPadding'

type Props = { entries: readonly SettingsEntry[]; onAction: (action: AccountAction) => void }

/** The settings on phones: the page of an entry slides in and replaces the list. */
export function PhoneSettings({ entries, onAction }: Props) {
  // The page stays selected while it slides out, so `isPageOpen` is a state of its own.
  const { page, pageKey, select } = useSelectedPage()
  const [isPageOpen, setPageOpen] = useState(false)
  const { top } = useSafeAreaInsets()
  const clearance = useNavigationClearance()
  const paddingBottom = useSettingsBottomPadding()

  useFocusEffectBackHandler(() => {
    setPageOpen(false)
    return isPageOpen
  }, [isPageOpen])

  const onPress = (menu: SettingsEntry['menu']) => {
    if (!isSettingsPage(menu)) return onAction(menu)
    select(menu)
    setPageOpen(true)
  }

  return (
    <View
      testID="settings_index_phone_view_container"
      style={{ flex: 1, marginTop: top, marginLeft: clearance.left, overflow: 'hidden' }}
    >
      <View
        testID="settings_index_phone_menu_view_container"
        style={[{ flex: 1, paddingTop: clearance.top - top }, slideStyle(!isPageOpen)]}
      >
        <ProfileHeader onPress={() => onAction('Switch Profile')} />
        <ScrollView testID="settings_index_phone_menu_scrollview_element" contentContainerStyle={{ paddingBottom }}>
          {entries.map(item => (
            <RenderMenu key={item.menu} item={item} onPress={onPress} />
          ))}
        </ScrollView>
      </View>
      <View style={[StyleSheet.absoluteFill, { top: clearance.top - top }, slideStyle(isPageOpen)]}>
        {page && <PageCard key={pageKey} page={page} onBack={() => setPageOpen(false)} />}
      </View>
    </View>
  )
}

/** Slides a pane in or out. `visibility` keeps the hidden pane out of reach of Tab and screen readers. */
const slideStyle = (isInView: boolean) =>
  ({
    transform: `translateX(${isInView ? 0 : -100}%)`,
    visibility: isInView ? 'visible' : 'hidden',
    transition: 'transform 300ms, visibility 300ms',
  }) as const

function ProfileHeader({ onPress }: { onPress: () => void }) {
  const width = getRealWidth()
  return (
    <View
      testID="settings_index_phone_profiles_view_container"
      style={{ minHeight: s(150), marginTop: s(10), alignItems: 'center' }}
    >
      <View
        testID="settings_index_phone_profiles_pressable_view_container"
        style={{ alignItems: 'center', marginBottom: s(20) }}
      >
        <FocusPressable
          testID="settings_index_set_profile_button_action"
          accessibilityLabel={getTranslation('profiles')}
          onPress={onPress}
          style={{ margin: s(10) }}
        >
          <CurrentProfileAvatar size={width * 0.25} />
        </FocusPressable>
        <CurrentProfileName width={width * 0.3} size="text-base" />
      </View>
    </View>
  )
}

function PageCard({ page, onBack }: { page: SettingsPage; onBack: () => void }) {
  const { theme, navigators } = useAppStore(state => state.application)
  const card = parseMeasures(theme?.settings ?? {})
  const { box, color } = buttonLookById(getNavigatorStyling(navigators)?.components?.button?._id)
  return (
    <View
      testID="settings_index_phone_selected_setting_view_container"
      style={{
        flex: 1,
        marginHorizontal: s(8),
        backgroundColor: card.background_color1,
        borderRadius: s(card.border_radius ?? 0),
      }}
    >
      <View
        testID="settings_index_phone_selected_setting_button_back_view_container"
        style={{ marginLeft: s(16), marginTop: s(16) }}
      >
        <ButtonFrame
          testID="settings_index_button_action"
          accessibilityLabel={getTranslation('back')}
          onPress={onBack}
          style={[box, { width: s(35), height: s(35), backgroundColor: 'transparent' }]}
        >
          <Icon icon={faArrowLeft} color={color} size={getFontSize('text-lg')} />
        </ButtonFrame>
      </View>
      <SelectedPage page={page} />
    </View>
  )
}
