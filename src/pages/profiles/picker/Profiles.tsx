import { Suspense, useEffect, useEffectEvent, useRef, useState } from 'react'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { Navigation } from '../../../base/app/routes/navigation'
import { useIsCovered } from '../../../base/app/routes/page'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { appStore, useAppStore } from '../../../base/app/stores/appStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { Profile } from '../../../base/schemas/profiles'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { isUsingTouch } from '../../../kit/focus/moving/touch'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { Modal } from '../../../kit/modals/Modal'
import { Parental } from '../../../kit/modals/parental/Parental'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { levelOfProfile } from '../../../services/profiles/parentalLock'
import { useReminderContext } from '../../../services/profiles/reminders/context'
import { isAddItem, type PickerEntry, pickerEntries } from './entries'
import { usePickerDesign } from './look'
import { ProfilesLayout } from './ProfilesLayout'
import { useAccountProfiles } from './useAccountProfiles'
import { useProfileChoice } from './useProfileChoice'

const ProfilesHero = lazyComponent(() => import('./ProfilesHero'), 'ProfilesHero')

/** The profile picker: "Who is watching?" */
export function Profiles({ route }: { route: Route }) {
  const { fromEditOrAdd } = route.params ?? {}
  const offersChoice = useAppStore(({ application }) => application.settings?.enable_profiles !== false)
  const { profiles, isCreating } = useAccountProfiles(!fromEditOrAdd)
  const choice = useProfileChoice()
  const [isEditMode, setIsEditMode] = useState(false)
  const [isFirstChoice] = useState(() => !fromEditOrAdd && !profileStore.getState().selectedProfileId)
  const [focusedEntry, onFocusProfile] = useDebouncedFocus()
  usePageTypeReport(PageType.PROFILE)
  // Updates the texts when the language changes.
  useTranslation()

  const { askForAlarmPermission } = useReminderContext()
  const onOpen = useEffectEvent(askForAlarmPermission)
  useEffect(() => onOpen(), [])

  // If the operator has disabled profiles, the first one opens automatically.
  const opensAutomatically = !offersChoice && profiles.length > 0 && !choice.chosen
  const openFirst = useEffectEvent(() => profiles[0] && choice.select(profiles[0]))
  useEffect(() => {
    if (opensAutomatically) openFirst()
  }, [opensAutomatically])

  const entries = offersChoice ? pickerEntries(profiles) : profiles.slice(0, 1)
  const edit = (profile: Profile) => {
    setIsEditMode(false)
    choice.edit(profile)
  }

  const isWaiting = isCreating || opensAutomatically || choice.isLoading
  const isAddProfileFocused = focusedEntry !== undefined && isAddItem(focusedEntry)
  const heroType = focusedEntry && !isAddItem(focusedEntry) && focusedEntry.isKidProfile ? 'kids' : 'regular'
  const hasHero = Boolean(usePickerDesign()?.content)
  const isCovered = useIsCovered()

  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      <ExitModal />
      <View testID="profiles_view_container_4" style={{ flex: 1 }}>
        {hasHero && !isCovered && (
          <ErrorBoundary level="overlay">
            <Suspense>
              <ProfilesHero type={isWaiting || isAddProfileFocused ? undefined : heroType} />
            </Suspense>
          </ErrorBoundary>
        )}
        {isWaiting ? (
          <View testID="profiles_view_container_13" style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
            <ActivityIndicator color={ON_PAGE_COLOR} />
          </View>
        ) : (
          profiles.length > 0 && (
            <ProfilesLayout
              profiles={entries}
              initialFocusIndex={Math.max(
                0,
                profiles.findIndex(({ id }) => id === choice.chosen?.id),
              )}
              guardsTiles={!isFirstChoice}
              isAddProfileFocused={isAddProfileFocused}
              isEditMode={isEditMode}
              setIsEditMode={setIsEditMode}
              onPressProfile={choice.select}
              onEditProfile={edit}
              onPressAddProfile={() => Navigation.navigate(ScreenNames.Profile_Add)}
              onFocusProfile={onFocusProfile}
            />
          )
        )}
      </View>
      {choice.answerRailOrder && (
        <Modal
          type="affinity_opt_in"
          testID="affinity_opt_in_modal_element"
          styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.parental)}
          setShowModal={choice.answerRailOrder}
          submitChoice={() => choice.answerRailOrder?.(true)}
        />
      )}
      {choice.lock && (
        <Parental
          translation="pin_profile_access"
          level={levelOfProfile(choice.lock.profile)}
          setParentalApproved={choice.lock.open}
          setShowParental={choice.cancel}
        />
      )}
    </ScreenWrapper>
  )
}

const FOCUS_DEBOUNCE_MS = 1000

// The focused entry, debounced. With touch, the add tile doesn't count, because the focus is invisible.
function useDebouncedFocus() {
  const [entry, setEntry] = useState<PickerEntry>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const onFocus = (focused: PickerEntry) => {
    clearTimeout(timer.current)
    timer.current = setTimeout(
      () => setEntry(isUsingTouch() && isAddItem(focused) ? undefined : focused),
      FOCUS_DEBOUNCE_MS,
    )
  }
  return [entry, onFocus] as const
}
