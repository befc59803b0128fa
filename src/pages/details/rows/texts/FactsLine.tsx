import { Fragment } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { Text } from '../../../../kit/components/texts/Text'
import { type Style, View } from '../../../../kit/focus/primitives'
import type { Fact } from './titleFacts'

type Props = { facts: readonly Fact[]; color: string; testID: string; style?: Style }

/** The facts of a title, such as "Movie | Drama | 2021 | 1h 35m | 16". */
export function FactsLine({ facts, color, testID, style }: Props) {
  if (facts.length === 0) return null
  const text = { color, fontSize: getFontSize('text-sm') }
  return (
    <View
      testID={`${testID}_tags`}
      style={[{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: s(6), rowGap: s(3) }, style]}
    >
      {facts.map(({ label, isBadge }, index) => (
        <Fragment key={index}>
          {index > 0 && <PipeSeparator testID={`${testID}_separator`} />}
          <Text
            testID={isBadge ? `${testID}_age_badge` : `${testID}_tag_${index}`}
            style={{ ...text, fontWeight: isBadge ? 'bold' : 'normal' }}
          >
            {label}
          </Text>
        </Fragment>
      ))}
    </View>
  )
}

const PipeSeparator = ({ testID }: { testID: string }) => (
  <View testID={testID} style={{ width: 1, height: s(9), backgroundColor: 'rgba(250, 250, 250, 0.4)' }} />
)
