// A button that can look selected.
import type { ReactNode } from 'react'
import { isBrowser, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, type StyleRecord, View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { getGlobalStyles, useGlobalStyles } from '../../../kit/styles/globalStyles'
import { getMenuItemDesignHeight, getMenuItemGap } from './menuMeasures'

type Props = PressableProps & { selected: boolean; buttonStyleId: string | undefined; children: ReactNode }

export function MenuPill({ selected, buttonStyleId, style, ...pressable }: Props) {
  const styles = useGlobalStyles()
  return (
    <Pressable
      {...pressable}
      aria-current={selected || undefined}
      animatorOptions={useFocusStyles({ elementType: 'Menus' })}
      style={[
        styles.getPressable(buttonStyleId),
        {
          height: s(getMenuItemDesignHeight()),
          paddingHorizontal: s(12),
          marginRight: s(getMenuItemGap()),
          alignItems: 'center',
          justifyContent: 'center',
        },
        selected && { backgroundColor: styles.getSelected('Menus').background_color },
        style,
      ]}
    />
  )
}

export function pillTextStyle(buttonStyleId: string | undefined, selected: boolean): StyleRecord {
  const styles = getGlobalStyles()
  const fontSize = getFontSize(isBrowser() || isTV() ? 'text-sm' : 'text-base')
  if (!selected) return { ...styles.getPressableText(buttonStyleId), fontSize, fontWeight: 'normal' }
  const { text_color, text_bold } = styles.getSelected('Menus')
  return { color: text_color, fontSize, fontWeight: text_bold ? 'bold' : 'normal' }
}

type LabelProps = {
  extra: string
  name: string
  length: string
  showCounter: boolean
  textStyle: Style
  labelTestID: string
}

/** A long name is truncated, but not its counter. */
export const MenuItemLabel = ({ extra, name, length, showCounter, textStyle, labelTestID }: LabelProps) => (
  <View style={{ flexDirection: 'row', maxWidth: s(150), gap: s(2) }}>
    <Text testID={labelTestID} numberOfLines={1} style={[textStyle, { flexShrink: 1, minWidth: 0 }]}>
      {extra + name}
    </Text>
    {showCounter && (
      <Text numberOfLines={1} style={[textStyle, { flexShrink: 0 }]}>
        {length.trimStart()}
      </Text>
    )}
  </View>
)
