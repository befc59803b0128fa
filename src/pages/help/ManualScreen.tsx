import { useEffect, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { AnswerError } from '../../app/requests/fetchWithTimeout'
import { loadFault } from '../../app/requests/serviceAnswer'
import { onOccasion } from '../../app/routes/occasions'
import { type FaqCategory, useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { Text } from '../../components/texts/Text'
import { STATUS_OF_MISSING_FILES } from '../../content/fetchJson'
import { PageType } from '../../diagnostics/service/reports/names'
import { View } from '../../focus/primitives'
import { CardsSpinner, NoticeCard } from '../settings/cards/LoadedCards'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { useSettingsColor } from '../settings/cards/SettingsRow'
import { keptManual, loadManual } from './manual'

/** The categories of the chosen language, or the key of the text that says why there are none; nothing while they load. */
function useManual(): FaqCategory[] | string | undefined {
  const language = useAppStore(state => state.selectedLanguage)
  const [failure, setFailure] = useState<{ language: string; text: string }>()
  useEffect(() => {
    const page = new AbortController()
    const load = () => {
      if (keptManual(language)) return
      loadManual(language, page.signal).catch(
        error => page.signal.aborted || setFailure({ language, text: failureText(error) }),
      )
    }
    load()
    const stopWaiting = onOccasion(load)
    return () => {
      stopWaiting()
      page.abort()
    }
  }, [language])
  const kept = useAppStore(() => keptManual(language))
  return kept ?? (failure?.language === language ? failure.text : undefined)
}

/** Not every operator has written one in each language. */
const failureText = (error: unknown) =>
  error instanceof AnswerError && STATUS_OF_MISSING_FILES.includes(error.status)
    ? 'no_screem_available'
    : loadFault(error)

export function ManualScreen() {
  const manual = useManual()
  return (
    <SettingsPageFrame name="manual" titleKey="app_manual" subtitleKey="app_manual_info" pageType={PageType.APPINFO}>
      {!manual && <CardsSpinner testID="manual_loading_container" />}
      {typeof manual === 'string' ? (
        <NoticeCard textKey={manual} testID="settings_load_error" />
      ) : (
        manual?.map((category, index) => (
          <Category key={index} category={category} id={testID('manual', 'faq', 'category', index)} />
        ))
      )}
    </SettingsPageFrame>
  )
}

function Category({ category: { category, items }, id }: { category: FaqCategory; id: string }) {
  const color = useSettingsColor()
  const [title, question, answer] = isPhone()
    ? ['text-xl', 'text-lg', 'text-base']
    : ['text-lg', 'text-base', 'text-sm']
  return (
    <SettingsCard testID={id} accessibilityLabel={category}>
      <Text numberOfLines={1} style={{ color, fontSize: getFontSize(title), fontWeight: 700 }}>
        {category}
      </Text>
      {items.map((item, index) => (
        <View key={index} style={{ marginTop: s(10), gap: s(2) }}>
          <Text numberOfLines={3} style={{ color, fontSize: getFontSize(question), fontWeight: 600 }}>
            {item.question}
          </Text>
          <Text numberOfLines={10} style={{ color, fontSize: getFontSize(answer) }}>
            {item.answer}
          </Text>
        </View>
      ))}
    </SettingsCard>
  )
}
