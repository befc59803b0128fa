// The page that creates or edits a profile.

import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { useMemo, useState } from 'react'
import { SCREEN_SIZE_OPTIONS } from '../../../base/app/constants'
import { isPhone, isTV, isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { Navigation } from '../../../base/app/routes/navigation'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useErrorToast } from '../../../base/app/stores/useErrorToast'
import { testID } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { KeyboardAvoidingView } from '../../../kit/components/KeyboardAvoidingView'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { Text } from '../../../kit/components/texts/Text'
import { InputWithKeyboard } from '../../../kit/components/typing/InputWithKeyboard'
import { ParentalPinField } from '../../../kit/components/typing/ParentalPinField'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { Modal } from '../../../kit/modals/Modal'
import { Parental } from '../../../kit/modals/parental/Parental'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { PickerTitle, Subheader } from '../picker/PickerTexts'
import { AvatarButton } from './AvatarButton'
import { FormCard, FormPanel, SwitchPanel, useFormCardWidth, useFormTheme } from './FormCard'
import { ProfileImage } from './ProfileImage'
import { AgeRatingPills, LanguagePills, ScreenSizePills, TimePills } from './pillRows'
import { type ProfileFormState, useProfileFormState } from './useProfileFormState'

export function ProfileForm({ route }: { route: Route }) {
  const form = useProfileFormState(route)
  const { isEditMode, profile, set } = form
  const prefix = isEditMode ? 'edit' : 'add'
  const [isChoosingAvatar, setChoosesAvatar] = useState(false)
  const parentalModal = useAppStore(({ application }) => application.theme?.modals?.parental)
  const modal = useGlobalStyles().getModal(parentalModal)
  useErrorToast(form.errorMessage, form.clearError)
  usePageTypeReport(isEditMode ? PageType.EDIT_PROFILE : PageType.ADD_PROFILE)

  const { top } = useSafeAreaInsets()
  const width = useFormCardWidth()
  const Frame = isTV() ? View : KeyboardAvoidingView
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      <Frame style={{ flex: 1 }}>
        <View testID={`${prefix}_view_container`} style={{ flex: 1, paddingTop: isPhone() ? top : 0 }}>
          <View
            testID={`${prefix}_profile_view_container`}
            style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}
          >
            <PickerTitle
              testID={`${prefix}_profile_text_label`}
              textKey={isEditMode ? 'edit_profile' : 'add_profile'}
              size="text-3xl"
            />
            <Subheader
              testID={`${prefix}_withtheprofile_text_label`}
              textKey="wittheprofile"
              size="text-base"
              style={{ width, maxWidth: width }}
            />
          </View>
          <View testID={`${prefix}_scrollview_view_container`} style={{ flex: 5, minHeight: 0 }}>
            <ScrollView
              testID={`${prefix}_scrollview_element`}
              style={{ flex: 1 }}
              contentContainerStyle={{ alignItems: 'center', gap: s(16), paddingTop: s(10), paddingBottom: s(40) }}
            >
              <AvatarSection prefix={prefix} uri={form.values.avatar} onPress={() => setChoosesAvatar(true)} />
              {!profile?.isKidProfile && <NameAndAge form={form} prefix={prefix} />}
              <Preferences form={form} prefix={prefix} />
              <Buttons form={form} prefix={prefix} />
            </ScrollView>
          </View>
        </View>
      </Frame>
      {isChoosingAvatar && (
        <ProfileImage
          styling={modal}
          setShowProfileImageSelection={setChoosesAvatar}
          setProfileImage={({ image = '' }) => {
            set({ avatar: image })
            setChoosesAvatar(false)
          }}
        />
      )}
      {form.codeQuestion && <Parental {...form.codeQuestion} setShowParental={form.closeCodeQuestion} />}
      {form.isDeleting && (
        <Modal
          type="delete_profile"
          testID="edit_parental_delete_modal_element"
          styling={modal}
          setShowModal={form.cancelDeletion}
          submitChoice={form.confirmDeletion}
        />
      )}
    </ScreenWrapper>
  )
}

type SectionProps = { form: ProfileFormState; prefix: string }

function AvatarSection({ prefix, uri, onPress }: { prefix: string; uri: string; onPress: () => void }) {
  const translate = useTranslation()
  const { font_color } = useFormTheme()
  return (
    <View testID={`${prefix}_profile_image_pressable_view_container`} style={{ alignItems: 'center', gap: s(6) }}>
      <AvatarButton
        testID={`${prefix}_profile_image_pressable_action`}
        imageTestID={`${prefix}_profile_image_element`}
        accessibilityLabel={translate('accessibility_select_profile_icon')}
        uri={uri}
        size={s(99)}
        borderWidth={s(4)}
        hasPreferredFocus
        onPress={onPress}
      />
      {isPhone() && (
        <Text
          testID={`${prefix}_tap_to_change_photo_text_label`}
          style={{ color: font_color, fontSize: getFontSize('text-sm') }}
        >
          {translate('tap_to_change_photo')}
        </Text>
      )}
    </View>
  )
}

function NameAndAge({ form: { values, set, setAge }, prefix }: SectionProps) {
  const translate = useTranslation()
  const { getInput, getKeyboard } = useGlobalStyles()
  const { authentication, settings } = useAppStore(({ application }) => application)
  return (
    <>
      <FormCard testID={`${prefix}_profile_name_view_container`}>
        <InputWithKeyboard
          testID={testID('profile', 'name', 'input')}
          value={values.name}
          placeholder={translate('your_name')}
          icon={faUser}
          styling={getInput(authentication?.profiles?.components?.input?._id)}
          keyboard={getKeyboard(authentication?.services?.components?.keyboard?._id)}
          focusKey="profile"
          onChangeText={name => set({ name })}
        />
      </FormCard>
      {Boolean(settings?.agerating?.ratings?.length) && (
        <FormCard
          testID={`${prefix}_age_rating_view_container`}
          title={{ testID: `${prefix}_age_rating_text_label`, textKey: 'select_age_rating' }}
        >
          <AgeRatingPills prefix={prefix} selected={values.parental.index} onSelect={setAge} />
        </FormCard>
      )}
    </>
  )
}

function Preferences({ form, prefix }: SectionProps) {
  const { values, set, profile } = form
  const translate = useTranslation()
  const { languages = [], enable_generative_ui } = useAppStore(({ application }) => application.settings) ?? {}
  const sizes = useMemo(
    () => SCREEN_SIZE_OPTIONS.map(({ key, value }) => ({ name: translate(key), value })),
    [translate],
  )
  const section = (name: string, textKey: string) => ({
    testID: `${prefix}_${name}_group`,
    title: { testID: `${prefix}_${name}_text_label`, textKey },
  })
  return (
    <FormCard
      testID={`${prefix}_preferences_view_container`}
      title={{ testID: `${prefix}_preferences_text_label`, textKey: 'preferences' }}
    >
      {!profile?.isKidProfile && (
        <SwitchPanel
          prefix={prefix}
          name="lock_account"
          textKey="lock_account_parental_control"
          value={values.locked}
          onPress={form.pressLock}
        />
      )}
      <SwitchPanel
        prefix={prefix}
        name="personalized_ads"
        textKey="personalized_ads"
        descriptionKey="consent_personalized_ads"
        value={values.consent}
        onPress={() => set({ consent: !values.consent })}
      />
      {!isTV() && !isWebBased() && (
        <SwitchPanel
          prefix={prefix}
          name="cellular_download"
          textKey="cellular_download"
          descriptionKey="content_cellular_download"
          value={values.cellularDownload}
          onPress={() => set({ cellularDownload: !values.cellularDownload })}
        />
      )}
      {enable_generative_ui === true && (
        <SwitchPanel
          prefix={prefix}
          name="personalized_ordering"
          textKey="personalized_ordering"
          value={values.affinityEnabled}
          onPress={() => set({ affinityEnabled: !values.affinityEnabled, affinityOptInAsked: true })}
        />
      )}
      {!profile?.isKidProfile && (
        <ParentalPinField
          code={values.code}
          // A code that consists of spaces is empty.
          onChangeCode={code => set({ code: code.trim() && code })}
          onPressHidden={form.askForCode}
          testIDPrefix={prefix}
        />
      )}
      {languages.length > 1 && (
        <FormPanel {...section('select_language', 'selected_language')}>
          <LanguagePills prefix={prefix} languages={languages} selected={values.language} onSelect={form.setLanguage} />
        </FormPanel>
      )}
      <FormPanel {...section('screen_size', 'selected_screensize')}>
        <ScreenSizePills prefix={prefix} options={sizes} selected={values.aspectRatio} onSelect={form.setScreenSize} />
      </FormPanel>
      <FormPanel {...section('time_setting', 'time_setting')}>
        <TimePills prefix={prefix} selected={values.clock} onSelect={form.setClock} />
      </FormPanel>
    </FormCard>
  )
}

function Buttons({ form, prefix }: SectionProps) {
  const width = useFormCardWidth()
  return (
    <View style={{ alignItems: 'center' }}>
      <FormButton
        testID={`${prefix}_submit_button`}
        focusKey="submit-button"
        label="submit"
        width={width}
        onPress={form.handleSubmit}
      />
      {form.isEditMode && form.canDelete && (
        <FormButton
          testID="edit_delete_button"
          focusKey="delete-profile-btn"
          label="delete_profile"
          width={width}
          onPress={form.askToDelete}
        />
      )}
      <FormButton testID={`${prefix}_back_button`} label="back" width={width} onPress={Navigation.goBack} />
    </View>
  )
}
