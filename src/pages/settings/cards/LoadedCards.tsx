import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'
import { getLoadErrorKey } from '../../../app/requests/serviceResponse'
import { onRetryTrigger } from '../../../app/routes/retryTriggers'
import { useTranslation } from '../../../app/texts/useTranslation'
import { ButtonSpinner } from '../../../components/buttons/ButtonIcon'
import { Text } from '../../../components/texts/Text'
import { View } from '../../../focus/primitives'
import { ON_PAGE_COLOR } from '../../../styles/pageColors'
import { SettingsCard } from './SettingsCard'
import { useSettingsColor } from './SettingsRow'

/** A card that only says something, such as why there are no others. */
export function NoticeCard({ textKey, testID }: { textKey: string; testID?: string }) {
  const text = useTranslation()(textKey)
  return (
    <SettingsCard testID={testID} accessibilityLabel={text}>
      <Text style={{ color: useSettingsColor(), fontSize: getFontSize('text-base'), textAlign: 'center' }}>{text}</Text>
    </SettingsCard>
  )
}

/** In place of the cards, until they can be drawn. */
const CardsSpinner = ({ testID }: { testID: string }) => (
  <View testID={testID} style={{ alignItems: 'center', padding: s(20) }}>
    <ButtonSpinner color={useSettingsColor() ?? ON_PAGE_COLOR} sizeClass="text-3xl" />
  </View>
)

type Props<Content> = {
  /** Begins when the page opens; after a failure again with each occasion. */
  load: (closing: AbortSignal) => Promise<Content>
  /** The key of the text that says what is wrong. */
  faultOf?: (error: unknown) => string
  testID?: string
  children: (content: Content) => ReactNode
}

/** What stands on a page that is read from the service. */
export function LoadedCards<Content>(props: Props<Content>) {
  const { load, faultOf = getLoadErrorKey, testID = 'settings_loading', children } = props
  const [outcome, setOutcome] = useState<{ content: Content } | { fault: string }>()
  const begin = useEffectEvent((closing: AbortSignal) => {
    if (outcome && 'content' in outcome) return
    load(closing).then(
      content => setOutcome({ content }),
      // Another try may have had its answer meanwhile.
      error =>
        closing.aborted || setOutcome(before => (before && 'content' in before ? before : { fault: faultOf(error) })),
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
  return <NoticeCard textKey={outcome.fault} testID="settings_load_error" />
}
