import type { ReactElement, ReactNode } from 'react'
import { s } from '../../../../base/app/layout/sizes'
import { type Style, View } from '../../../../kit/focus/primitives'

type Props = {
  testID: string
  /** Rendered in front of `entries`. */
  lead?: ReactNode
  /** Each entry needs a React key. */
  entries: readonly (ReactElement | false | '' | undefined)[]
  style?: Style
}

export const TagRow = ({ testID, lead, entries, style }: Props) => (
  <View testID={testID} style={[{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: s(2) }, style]}>
    {lead}
    {entries
      .flatMap(entry => entry || [])
      .map((entry, index) => (
        <View key={entry.key} testID={`${testID}_${index}`}>
          {entry}
        </View>
      ))}
  </View>
)
