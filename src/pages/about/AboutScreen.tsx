import { useEffect, useState } from 'react'
import { IS_DEBUGABLE } from '../../base/app/deployment/debugSwitches'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { SettingsRow, SettingsSectionTitle } from '../settings/cards/SettingsRow'
import { aboutFacts, type FactSection } from './aboutFacts'
import { CompactQRCard } from './CompactQRCard'
import { SpeedCard } from './SpeedCard'
import { TierControls } from './TierControls'

/** Settings page with facts about the application and the device. */
export function AboutScreen() {
  const translate = useTranslation()
  const [sections, setSections] = useState<FactSection[]>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: some facts are translated texts
  useEffect(() => void aboutFacts().then(setSections), [translate])
  return (
    <SettingsPageFrame name="about" titleKey="your_app" subtitleKey="app_info" pageType={PageType.APPINFO}>
      {sections?.map(section => (
        <Section key={section.titleKey} section={section} />
      ))}
      {sections && <SpeedCard />}
      {sections && IS_DEBUGABLE && <TierControls />}
      {sections && IS_DEBUGABLE && <CompactQRCard />}
    </SettingsPageFrame>
  )
}

function Section({ section: { titleKey, facts } }: { section: FactSection }) {
  const translate = useTranslation()
  const spoken = facts.flatMap(({ labelKey, value }) => [translate(labelKey), value])
  return (
    <SettingsCard testID={`${titleKey}_card`} accessibilityLabel={[translate(titleKey), ...spoken].join(' ')}>
      <SettingsSectionTitle titleKey={titleKey} />
      {facts.map(({ labelKey, value }) => (
        <SettingsRow key={labelKey} labelKey={labelKey} value={value} valueNumberOfLines={1} />
      ))}
    </SettingsCard>
  )
}
