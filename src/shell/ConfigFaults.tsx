import { CentredText } from '../kit/components/texts/CentredText'
import { View } from '../kit/focus/primitives'
import { centeredScreen } from './centeredScreen'

type Props = { headline?: string; faults: string[] }

/** Shown instead of the application if config.js hasn't loaded, or has mistakes that prevent the start. */
export const ConfigFaults = ({ headline = 'config.js needs fixing before the app can start.', faults }: Props) => (
  <View testID="config_faults" style={{ ...centeredScreen, padding: 24, gap: 12 }}>
    <CentredText size="text-xl">{headline}</CentredText>
    {faults.map(fault => (
      <CentredText key={fault} size="text-base">
        {fault}
      </CentredText>
    ))}
  </View>
)
