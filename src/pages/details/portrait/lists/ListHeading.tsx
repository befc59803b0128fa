import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import type { DetailsStyling } from '../../rows/rowProps'

export const ListHeading = ({
  textKey,
  styling,
  testID,
}: {
  textKey: string
  styling: DetailsStyling
  testID: string
}) => (
  <Text
    testID={testID}
    role="heading"
    aria-level={2}
    style={{ marginTop: s(6), marginLeft: s(5), color: buttonLook(styling).color, fontSize: getFontSize('text-lg') }}
  >
    {getTranslation(textKey)}
  </Text>
)
