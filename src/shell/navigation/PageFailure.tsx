import { s } from '../../base/app/layout/sizes'
import { CodeLoadError } from '../../base/app/lazyCode/codeLoadError'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { Navigation } from '../../base/app/routes/navigation'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { FormButton } from '../../kit/components/buttons/FormButton'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { CentredText } from '../../kit/components/texts/CentredText'
import { View } from '../../kit/focus/primitives'
import { leavePage } from './leavePage'

/** Replaces a page that has thrown an error, or whose code couldn't be loaded. */
export function PageFailure({ error }: { error: unknown }) {
  const translate = useTranslation()
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <View testID="page_failure" style={message}>
        <CentredText size="text-2xl" bold>
          {translate(error instanceof CodeLoadError ? getLoadErrorKey(error) : 'error')}
        </CentredText>
        <FormButton
          label="back"
          focusKey="page-failure-back"
          hasPreferredFocus
          width={s(160)}
          onPress={leaveOrReopen}
        />
      </View>
    </ScreenWrapper>
  )
}

// A page that can't be left is opened again.
function leaveOrReopen(): void {
  const route = Navigation.getCurrentRoute()
  if (!leavePage() && route) Navigation.replace(route.name, route.params)
}

const message = {
  flex: 1,
  alignItems: 'center',
  justifyContent: 'center',
  gap: 16,
  paddingHorizontal: '15%',
  textAlign: 'center',
} as const
