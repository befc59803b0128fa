import { useEffect, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { finishOnboarding } from '../../../services/account/onboarding'
import { forgetLanguage, openAfterOnboarding, resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { CentredPage } from '../CentredPage'
import { Slide, SlideDots } from './Slide'
import { onboardingSlides } from './slides'
import { useSwipe } from './useSwipe'

export function Onboarding() {
  const [slides] = useState(onboardingSlides)
  const [index, setIndex] = useState(0)
  const { settings, authentication } = useAppStore(state => state.application)
  usePageTypeReport(PageType.ONBOARDING)

  const hasOneLanguage = settings?.languages?.length === 1
  const isLast = index >= slides.length - 1
  const previous = () => setIndex(current => Math.max(current - 1, 0))
  const next = () => setIndex(current => Math.min(current + 1, slides.length - 1))
  const swipe = useSwipe(next, previous, 6)

  const isEmpty = slides.length === 0
  useEffect(() => {
    if (isEmpty) finish()
  }, [isEmpty])

  const toLanguage = () => {
    forgetLanguage()
    resetNavigationTo(ScreenNames.Language)
  }
  const firstStepBack = hasOneLanguage ? undefined : toLanguage

  const slide = slides[index]
  const width = useRealDimensions().width * (isPhone() ? 0.8 : 0.22)
  const buttonId = authentication?.onboarding?.components?.button?._id
  const button = { width, buttonId }
  return (
    <ScreenWrapper testID="onboarding_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {slide && (
        <View {...swipe} style={{ flex: 1 }}>
          <CentredPage testID="onboarding_content">
            <Slide {...slide} />
            <SlideDots count={slides.length} index={index} />
            <FocusGroup
              testID="onboarding_buttons"
              style={{
                marginTop: s(14),
                flexDirection: isPhone() ? 'column' : 'row',
                justifyContent: 'center',
                gap: isPhone() ? 0 : s(12),
              }}
            >
              {!(index === 0 && hasOneLanguage) && (
                <FormButton
                  {...button}
                  testID="onboarding_button"
                  focusKey="onboarding-back"
                  label={index === 0 ? 'back' : 'previous'}
                  onPress={index === 0 ? toLanguage : previous}
                />
              )}
              <FormButton
                {...button}
                testID="onboarding_button_2"
                focusKey="onboarding-next"
                label={isLast ? 'login' : 'next'}
                hasPreferredFocus
                onPress={isLast ? finish : next}
              />
              {isLast && settings?.enable_signup && settings.offer_type === 'cart' && (
                <FormButton
                  {...button}
                  testID="onboarding_button_3"
                  focusKey="onboarding-signup"
                  label="get_started"
                  onPress={() => resetNavigationTo(ScreenNames.GetStarted)}
                />
              )}
              {isLast && settings?.enable_register && settings.offer_type === 'freemium' && (
                <FormButton
                  {...button}
                  testID="onboarding_button_4"
                  focusKey="onboarding-register"
                  label="register_free_account"
                  hasPreferredFocus
                  onPress={() => resetNavigationTo(ScreenNames.Register)}
                />
              )}
            </FocusGroup>
          </CentredPage>
        </View>
      )}
      <ExitModal onBack={index > 0 ? previous : firstStepBack} />
    </ScreenWrapper>
  )
}

function finish(): void {
  finishOnboarding()
  openAfterOnboarding()
}
