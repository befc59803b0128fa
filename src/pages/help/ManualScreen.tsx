/*
 * Shows the manual for the selected language, with one card for each category of questions and
 * answers. `ManualScreen` gives `LoadedCards` a loader, a mapping from errors to text keys and a
 * function that renders the result, and `Category` draws one card of it. A cached manual is
 * preferred to a new request.
 */
import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { getLoadErrorKey, meaningOfLoadError } from '../../base/app/requests/serviceResponse'
import { type FaqCategory, useAppStore } from '../../base/app/stores/appStore'
import { testID } from '../../base/app/testId'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { cachedManual, loadManual } from '../../services/content/manual'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { LoadedCards } from '../settings/cards/LoadedCards'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { useSettingsTextColor } from '../settings/cards/SettingsRow'

/** A missing file isn't an outage: an operator may have no manual in this language. */
const getManualErrorKey = (error: unknown) =>
  meaningOfLoadError(error) === 'gone' ? 'no_screem_available' : getLoadErrorKey(error)

/**
 * The language is the key of `LoadedCards`, so a change of language mounts it anew and loads again
 * instead of keeping the previous manual. The loader is async so that a cached manual also arrives
 * as a promise, and `loadManual` runs only when the cache returns null or undefined.
 */
export function ManualScreen() {
  const language = useAppStore(state => state.selectedLanguage)
  return (
    <SettingsPageFrame name="manual" titleKey="app_manual" subtitleKey="app_manual_info" pageType={PageType.APPINFO}>
      <LoadedCards
        key={language}
        load={async pageSignal => cachedManual(language) ?? loadManual(language, pageSignal)}
        getErrorKey={getManualErrorKey}
        testID="manual_loading_container"
      >
        {manual =>
          manual.map((category, index) => (
            <Category key={index} category={category} id={testID('manual', 'faq', 'category', index)} />
          ))
        }
      </LoadedCards>
    </SettingsPageFrame>
  )
}

/**
 * Inside this component `category` is the title text and not the object from the prop. Long texts
 * are cut: the title after one line, a question after three and an answer after ten.
 */
function Category({ category: { category, items }, id }: { category: FaqCategory; id: string }) {
  const color = useSettingsTextColor()
  // The order is title, question, answer. Phones use the next larger size for each, so a question
  // is 'text-lg' there and 'text-base' elsewhere.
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
