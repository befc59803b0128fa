import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { toLocalizedUpperCase } from '../../app/texts/toLocalizedUpperCase'
import { useTranslation } from '../../app/texts/useTranslation'
import { PlainText } from '../../components/texts/PlainText'
import { View } from '../../focus/primitives'

/** Operators' systems write some flags as texts; only a real one counts. */
type Header = { title_color?: string; title_bold?: unknown; sub_color?: string; sub_bold?: unknown }

type Props = {
  /** The page, as tests name it. */
  name: string
  header: Header | undefined
  /** Keys of texts. */
  title: string
  info?: string
  isInfoUpperCase?: boolean
}

/** What a page is for, in the operator's colours. */
export function PageHeading({ name, header, title, info, isInfoUpperCase }: Props) {
  const translate = useTranslation()
  const maxWidth = useRealDimensions().width * 0.8
  const infoText = info && translate(info)
  return (
    <View style={{ maxWidth, marginBottom: s(12), alignItems: 'center' }}>
      <PlainText
        testID={`${name}_title_text_label`}
        size="text-3xl"
        color={header?.title_color}
        bold={header?.title_bold === true}
      >
        {translate(title)}
      </PlainText>
      {infoText && (
        <PlainText
          testID={`${name}_info_text_label`}
          size="text-base"
          color={header?.sub_color}
          bold={header?.sub_bold === true}
        >
          {isInfoUpperCase ? toLocalizedUpperCase(infoText) : infoText}
        </PlainText>
      )}
    </View>
  )
}
