import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'
import { leaveDetails } from '../../../services/details/leaveDetails'

type Props = {
  /** The text key of the message. */
  text: string
}

/** Shown on a page whose content couldn't be loaded or doesn't exist. */
export const DetailsFailure = ({ text }: Props) => (
  <View testID="details_failure" style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(16) }}>
    <View style={{ maxWidth: '70%', textAlign: 'center' }}>
      <CentredText size="text-2xl" bold>
        {getTranslation(text)}
      </CentredText>
    </View>
    <FormButton label="back" focusKey="details-failure-back" hasPreferredFocus width={s(160)} onPress={leaveDetails} />
  </View>
)
