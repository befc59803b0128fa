import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'

type Header = { title_color?: string; title_bold?: unknown; sub_color?: string; sub_bold?: unknown }

type Props = {
  /** The page's name in test ids. */
  name: string
  header: Header | undefined
  /** `title` and `info` are text keys. */
  title: string
  info?: string
  isInfoUpperCase?: boolean
}

/** A page's title and an optional explanation, in the operator's colours. */
export function PageHeading({ name, header, title, info, isInfoUpperCase }: Props) {
  const translate = useTranslation()
  const maxWidth = useRealDimensions().width * 0.8
  const infoText = info && translate(info)
  return (
    <View style={{ maxWidth, marginBottom: s(12), alignItems: 'center' }}>
      <CentredText
        testID={`${name}_title_text_label`}
        size="text-3xl"
        color={header?.title_color}
        bold={header?.title_bold === true}
      >
        {translate(title)}
      </CentredText>
      {infoText && (
        <CentredText
          testID={`${name}_info_text_label`}
          size="text-base"
          color={header?.sub_color}
          bold={header?.sub_bold === true}
        >
          {isInfoUpperCase ? toLocalizedUpperCase(infoText) : infoText}
        </CentredText>
      )}
    </View>
  )
}
