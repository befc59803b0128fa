/*
 * Renders the translated heading of a list on an upright page, in the colour that the page's
 * styling gives to its buttons, and marks it as a second-level heading for screen readers.
 */
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'
import { getTranslation } from '../../../app/texts/texts'
import { buttonLook } from '../../../components/buttons/buttonLook'
import { Text } from '../../../components/texts/Text'
import type { DetailsStyling } from '../../rows/rowProps'

export const ListHeading = ({
  textKey,
  styling,
  testID,
}: {
  /**
   * A key for `getTranslation`, not the text itself.
   */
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
