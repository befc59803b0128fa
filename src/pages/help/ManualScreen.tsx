import { useEffect, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { type FaqCategory, useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { Text } from '../../components/texts/Text'
import { PageType } from '../../diagnostics/service/reports/names'
import { View } from '../../focus/primitives'
import { CardsSpinner } from '../settings/cards/LoadedCards'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { useSettingsColor } from '../settings/cards/SettingsRow'
import { keptManual, loadManual } from './manual'

/** The categories of the chosen language; nothing while they load. */
function useManual(): FaqCategory[] | undefined {
  const language = useAppStore(state => state.selectedLanguage)
  const [manual, setManual] = useState<{ language: string; categories: FaqCategory[] }>()
  useEffect(() => {
    if (keptManual(language)) return
    const page = new AbortController()
    void loadManual(language, page.signal).then(
      categories => page.signal.aborted || setManual({ language, categories }),
    )
    return () => page.abort()
  }, [language])
  return keptManual(language) ?? (manual?.language === language ? manual.categories : undefined)
}

export function ManualScreen() {
  const manual = useManual()
  return (
    <SettingsPageFrame name="manual" titleKey="app_manual" subtitleKey="app_manual_info" pageType={PageType.APPINFO}>
      {!manual && <CardsSpinner testID="manual_loading_container" />}
      {manual?.map((category, index) => (
        <Category key={index} category={category} id={testID('manual', 'faq', 'category', index)} />
      ))}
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
