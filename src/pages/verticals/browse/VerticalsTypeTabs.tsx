import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Pressable } from '../../../kit/components/Pressable'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'
import type { VerticalsType } from '../../../services/verticals/reel'

const TABS: readonly [type: VerticalsType, name: string][] = [
  ['single', 'singles'],
  ['series', 'series'],
]

type Props = { value: VerticalsType; onChange: (type: VerticalsType) => void }

export function VerticalsTypeTabs({ value, onChange }: Props) {
  const translate = useTranslation()
  return (
    <View style={{ height: s(40), flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: s(24) }}>
      {TABS.map(([type, name]) => (
        <Pressable
          key={type}
          {...a11yProps(['verticals', 'type_tab', name, 'button'], name)}
          aria-pressed={type === value}
          style={{ height: '100%', justifyContent: 'center', opacity: type === value ? 1 : 0.5 }}
          onPress={() => onChange(type)}
        >
          <CentredText size="text-xl" bold>
            {translate(name)}
          </CentredText>
        </Pressable>
      ))}
    </View>
  )
}
