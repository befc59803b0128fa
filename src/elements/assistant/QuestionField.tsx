import { useAppStore } from '../../base/app/stores/appStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { InputWithKeyboard } from '../../kit/components/typing/InputWithKeyboard'
import { useGlobalStyles } from '../../kit/styles/globalStyles'
import type { AssistantColors } from './colors'

type Props = { value: string; colors: AssistantColors; onChangeText: (text: string) => void; onSubmit: () => void }

export function QuestionField({ value, colors, onChangeText, onSubmit }: Props) {
  const translate = useTranslation()
  const { getInput, getKeyboard } = useGlobalStyles()
  const components = useAppStore(({ application }) => application.authentication?.login?.components)
  const styling = {
    ...getInput(components?.input?._id),
    background_color: colors.raisedBackground,
    border_color: colors.border,
    text_color: colors.text,
    placeholder_color: colors.mutedText,
  }
  return (
    <InputWithKeyboard
      testID="assistant_input"
      value={value}
      styling={styling}
      keyboard={getKeyboard(components?.keyboard?._id)}
      placeholder={translate('assistant_ask')}
      height={40}
      style={{ flex: 1, minWidth: 0 }}
      focusKey="assistant-question"
      hasPreferredFocus
      onChangeText={onChangeText}
      onSubmit={onSubmit}
    />
  )
}
