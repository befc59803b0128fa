import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import type { ReactNode } from 'react'
import { isPhone, isTablet } from '../../../../base/app/device/platform'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { Icon } from '../../../../kit/components/icons/Icon'
import { Pressable, type PressableProps } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'

type Props = Pick<PressableProps, 'animatorOptions' | 'onPress' | 'focusOptions'> & {
  label: string
  selected: boolean
  /** Rendered in place of the label. */
  children?: ReactNode
}

export function SettingsOptionButton({ label, selected, children, ...button }: Props) {
  const row = { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: s(6) } as const
  return (
    <Pressable
      {...button}
      role="radio"
      aria-checked={selected}
      accessibilityLabel={label}
      testID="player_settings_option"
      style={[row, { minHeight: s(isPhone() || isTablet() ? 36 : 28), paddingHorizontal: s(10), borderRadius: s(5) }]}
    >
      {children ?? (
        <Text numberOfLines={1} style={{ flexShrink: 1, color: '#ffffff', fontSize: getFontSize('text-base') }}>
          {label}
        </Text>
      )}
      {selected && <Icon icon={faCheck} color="#ffffff" size={getFontSize('text-base')} />}
    </Pressable>
  )
}
