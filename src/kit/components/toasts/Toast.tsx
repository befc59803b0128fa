import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { Toast as ToastRecord } from '../../../base/app/stores/toastStore'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { View } from '../../focus/primitives'
import { Icon } from '../icons/Icon'
import { Text } from '../texts/Text'
import { getToastVariant } from './variant'

type Props = Pick<ToastRecord, 'messageKey' | 'literal' | 'subtitleKey' | 'subtitleLiteral' | 'variant'>

export function Toast({ messageKey, literal, subtitleKey, subtitleLiteral, variant }: Props) {
  const { icon, backgroundColor } = getToastVariant(variant)
  const subtitle = subtitleLiteral ? subtitleKey : getTranslation(subtitleKey)
  const card = {
    flexDirection: 'row',
    alignItems: subtitle ? 'flex-start' : 'center',
    gap: s(10),
    maxWidth: s(420),
    padding: `${s(12)}px ${s(24)}px ${s(12)}px ${s(16)}px`,
    borderRadius: s(12),
    // The variants' colours are translucent, so there is an opaque black behind them.
    background: `linear-gradient(${backgroundColor}, ${backgroundColor}) #000000`,
    boxShadow: `0 ${s(4)}px ${s(6)}px rgba(0, 0, 0, 0.3)`,
  } as const
  return (
    <View testID={testID('toast', variant, 'container')} style={card}>
      <Icon icon={icon} color="#FFFFFF" size={getFontSize('text-xl')} />
      <View style={{ flexShrink: 1, gap: s(4) }}>
        <Text style={{ color: '#FFFFFF', fontSize: getFontSize('text-base'), fontWeight: 'bold' }}>
          {literal ? messageKey : getTranslation(messageKey)}
        </Text>
        {subtitle && <Text style={{ color: '#FFFFFF', fontSize: getFontSize('text-sm') }}>{subtitle}</Text>}
      </View>
    </View>
  )
}
