import type { ComponentProps } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { View } from '../../focus/primitives'
import { Icon } from '../icons/Icon'
import { Text } from '../texts/Text'

type Props = {
  testID?: string
  iconTestID: string
  labelTestID: string
  icon: ComponentProps<typeof Icon>['icon'] | undefined
  iconSize: string
  indent?: number
  color: string
  bold?: boolean
  children: string
}

/** Without an icon, its space stays empty. */
export function IconLabel({ icon, iconSize, indent = 0, color, bold, children, ...ids }: Props) {
  const row = { flexDirection: 'row', flexGrow: 1, alignItems: 'center', paddingHorizontal: s(12) } as const
  const iconBox = { width: s(22), marginLeft: indent, marginRight: s(8), alignItems: 'center' } as const
  const label = { flexShrink: 1, color, fontSize: getFontSize('text-base'), fontWeight: bold ? 'bold' : 'normal' }
  return (
    <View testID={ids.testID} style={row}>
      <View testID={ids.iconTestID} style={iconBox}>
        {icon && <Icon icon={icon} color={color} size={getFontSize(iconSize)} />}
      </View>
      <Text testID={ids.labelTestID} numberOfLines={1} style={label}>
        {children}
      </Text>
    </View>
  )
}
