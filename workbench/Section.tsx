import type { ReactNode } from 'react'
import { getFontSize } from '../src/base/app/layout/fontSize'
import { s } from '../src/base/app/layout/sizes'
import { Text } from '../src/kit/components/texts/Text'
import { FocusGroup } from '../src/kit/focus/FocusGroup'
import { View } from '../src/kit/focus/primitives'

/** `top` aligns the controls at their upper edge, for those with captions below them. */
type Props = { name: string; top?: boolean; children: ReactNode }

/** Controls of one kind, side by side under their name. */
export const Section = ({ name, top, children }: Props) => (
  <View style={{ gap: s(6), marginBottom: s(14) }}>
    <Text style={{ color: '#8e9ab8', fontSize: getFontSize('text-sm') }}>{name}</Text>
    <FocusGroup
      style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: top ? 'flex-start' : 'center', gap: s(10) }}
    >
      {children}
    </FocusGroup>
  </View>
)
