import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { FormButton } from '../../components/buttons/FormButton'
import { PlainText } from '../../components/texts/PlainText'
import { View } from '../../focus/primitives'
import { leaveDetails } from './leaveDetails'

type Props = {
  /** The key of what it says. */
  text: string
}

/** Stands for a title that can't be loaded. It gives way to the title when the connection returns. */
export const DetailsFailure = ({ text }: Props) => (
  <View testID="details_failure" style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(16) }}>
    <View style={{ maxWidth: '70%', textAlign: 'center' }}>
      <PlainText size="text-2xl" bold>
        {getTranslation(text)}
      </PlainText>
    </View>
    <FormButton label="back" focusKey="details-failure-back" hasPreferredFocus width={s(160)} onPress={leaveDetails} />
  </View>
)
