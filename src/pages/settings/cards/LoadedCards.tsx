import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getLoadErrorKey } from '../../../base/app/requests/serviceResponse'
import { onRetryTrigger } from '../../../base/app/routes/retryTriggers'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { ButtonSpinner } from '../../../kit/components/buttons/ButtonIcon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { SettingsCard } from './SettingsCard'
import { useSettingsTextColor } from './SettingsRow'

/** A card that shows a message. */
export function NoticeCard({ textKey, testID }: { textKey: string; testID?: string }) {
  const text = useTranslation()(textKey)
  return (
    <SettingsCard testID={testID} accessibilityLabel={text}>
      <Text style={{ color: useSettingsTextColor(), fontSize: getFontSize('text-base'), textAlign: 'center' }}>
        {text}
      </Text>
    </SettingsCard>
  )
}

const CardsSpinner = ({ testID }: { testID: string }) => (
  <View testID={testID} style={{ alignItems: 'center', padding: s(20) }}>
    <ButtonSpinner color={useSettingsTextColor() ?? ON_PAGE_COLOR} sizeClass="text-3xl" />
  </View>
)

type Props<Content> = {
  /** Called when the page opens, and again at each retry trigger until it has succeeded. */
  load: (pageSignal: AbortSignal) => Promise<Content>
  /** Returns the text key of the error message. */
  getErrorKey?: (error: unknown) => string
  testID?: string
  children: (content: Content) => ReactNode
}

/** Loads the content of a settings page. */
export function LoadedCards<Content>(props: Props<Content>) {
  const { load, getErrorKey = getLoadErrorKey, testID = 'settings_loading', children } = props
  const [outcome, setOutcome] = useState<{ content: Content } | { errorKey: string }>()
  const begin = useEffectEvent((pageSignal: AbortSignal) => {
    if (outcome && 'content' in outcome) return
    load(pageSignal).then(
      content => setOutcome({ content }),
      // Another request may have succeeded meanwhile, and its content must stay.
      error =>
        pageSignal.aborted ||
        setOutcome(before => (before && 'content' in before ? before : { errorKey: getErrorKey(error) })),
    )
  })
  useEffect(() => {
    const page = new AbortController()
    begin(page.signal)
    const stopWaiting = onRetryTrigger(() => begin(page.signal))
    return () => {
      stopWaiting()
      page.abort()
    }
  }, [])
  if (!outcome) return <CardsSpinner testID={testID} />
  if ('content' in outcome) return children(outcome.content)
  return <NoticeCard textKey={outcome.errorKey} testID="settings_load_error" />
}
