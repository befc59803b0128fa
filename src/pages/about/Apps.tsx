import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare'
import { useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { openExternally } from '../../base/host/window/openAddress'
import { Text } from '../../kit/components/texts/Text'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { CardActionLabel } from '../settings/cards/CardActionLabel'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { useSettingsTextColor } from '../settings/cards/SettingsRow'
import { type StoreLink, storeLinks } from './storeLinks'

/** Settings page with links for installing the application. */
export function Apps() {
  const [links] = useState(storeLinks)
  return (
    <SettingsPageFrame name="apps" titleKey="install_apps" subtitleKey="install_apps_info" pageType={PageType.APPINFO}>
      {links.map(link => (
        <Store key={link.key} link={link} />
      ))}
    </SettingsPageFrame>
  )
}

function Store({ link: { key, url, text } }: { link: StoreLink }) {
  const color = useSettingsTextColor()
  const onPress = isTV() ? undefined : () => openExternally(url)
  return (
    <SettingsCard testID={`apps_${key}_card`} accessibilityLabel={`${text} ${url}`} onPress={onPress}>
      {text !== '' && <Text style={{ color, fontSize: getFontSize('text-lg'), fontWeight: 600 }}>{text}</Text>}
      <Text style={{ color, fontSize: getFontSize('text-sm'), marginTop: s(2), overflowWrap: 'anywhere' }}>{url}</Text>
      {onPress && <CardActionLabel icon={faArrowUpRightFromSquare} labelKey="open" />}
    </SettingsCard>
  )
}
