import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'
import { centeredScreen } from './centeredScreen'

type Props = { headline?: string; faults: string[] }

/** In place of an application that nobody could sign in to. It speaks to the operator, so there are no texts for it. */
export const ConfigFaults = ({
  headline = 'config.js has to be corrected before this application can start.',
  faults,
}: Props) => (
  <View testID="config_faults" style={{ ...centeredScreen, padding: 24, gap: 12 }}>
    <PlainText size="text-xl">{headline}</PlainText>
    {faults.map(fault => (
      <PlainText key={fault} size="text-base">
        {fault}
      </PlainText>
    ))}
  </View>
)
