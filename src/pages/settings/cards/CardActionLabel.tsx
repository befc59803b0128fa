import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { useSettingsTextColor } from './SettingsRow'

/** Icon and label that tell what a press on the card does. */
export function CardActionLabel({ icon, labelKey }: { icon: IconDefinition; labelKey: string }) {
  const color = useSettingsTextColor() ?? ON_PAGE_COLOR
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(6), marginTop: s(6) }}>
      <Icon icon={icon} color={color} size={getFontSize('text-sm')} />
      <Text style={{ color, fontSize: getFontSize('text-sm'), fontWeight: 600 }}>{useTranslation()(labelKey)}</Text>
    </View>
  )
}
