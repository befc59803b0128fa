// Components for dialogs with rows, text fields or several steps.

import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { type ReactNode, useState } from 'react'
import { isPhone, isTV } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { getRealHeight, s } from '../../base/app/layout/sizes'
import { useBackHandler } from '../../base/app/routes/backHandler'
import { useAppStore } from '../../base/app/stores/appStore'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame, type ButtonFrameProps } from '../components/buttons/ButtonFrame'
import { ModalButton } from '../components/buttons/ModalButton'
import { Icon } from '../components/icons/Icon'
import { LiveRegion } from '../components/texts/LiveRegion'
import { Text } from '../components/texts/Text'
import { InputWithKeyboard } from '../components/typing/InputWithKeyboard'
import { FocusGroup } from '../focus/FocusGroup'
import { View } from '../focus/primitives'
import { ScrollView } from '../focus/scrolling/ScrollView'
import { useGlobalStyles } from '../styles/globalStyles'
import { DialogTexts } from './DialogLayer'
import { useItemActionsModalStyling } from './itemActions/useItemActionsHost'
import { ModalText } from './ModalText'
import { ModalInfoBanner } from './questions/ModalInfoBanner'
import { getModalButtonGap, getModalOuterPadding } from './spacing'

const DANGER = '#ff6b6b'

type PageProps = {
  titleKey: string
  subtitle?: string
  /** For later steps of a dialog: called on the back key, which otherwise closes the dialog. */
  onBack?: () => void
  children: ReactNode
}

/** A step of a dialog: its title, and its controls below. */
export function DialogStep({ titleKey, subtitle, onBack, children }: PageProps) {
  const styling = useItemActionsModalStyling()
  const title = getTranslation(titleKey)
  // Later steps need a label of their own for screen readers.
  const step = onBack && { role: 'group', 'aria-label': subtitle ? `${title}: ${subtitle}` : title }
  return (
    <FocusGroup
      {...step}
      trapFocusLeft
      trapFocusRight
      trapFocusUp
      trapFocusDown
      style={{ padding: getModalOuterPadding() }}
    >
      <DialogTexts>
        <ModalText styling={styling} size="text-xl" centred={false} numberOfLines={1}>
          {title}
        </ModalText>
        {subtitle && (
          <ModalText styling={styling} size="text-base" centred={false} isSubtext numberOfLines={1}>
            {subtitle}
          </ModalText>
        )}
      </DialogTexts>
      <View style={{ marginTop: s(12) }}>{children}</View>
      {onBack && <BackStep onBack={onBack} />}
    </FocusGroup>
  )
}

// Handles the back key in a later step of a dialog.
function BackStep({ onBack }: { onBack: () => void }) {
  useBackHandler(() => {
    onBack()
    return true
  }, [onBack])
  return null
}

/** A list of rows that scrolls when it is too long. */
export const DialogRows = ({ children }: { children: ReactNode }) => (
  <ScrollView style={{ maxHeight: getRealHeight() * (isTV() ? 0.55 : 0.5) }}>{children}</ScrollView>
)

type RowProps = Pick<ButtonFrameProps, 'onPress' | 'hasPreferredFocus' | 'focusOptions' | 'testID'> & {
  label: string
  detail?: string
  icon?: IconDefinition
  /** Replaces the icon. */
  image?: ReactNode
  /** Shown at the end of the row. */
  trailing?: ReactNode
  isDanger?: boolean
  isChosen?: boolean
}

export function DialogRow({ label, detail, icon, image, trailing, isDanger, isChosen, ...press }: RowProps) {
  const { title_color = '#ffffff', subtext_color = '#999999', border_radius } = useItemActionsModalStyling()
  const color = isDanger ? DANGER : title_color
  const size = isPhone() ? 'text-lg' : 'text-base'
  return (
    <ButtonFrame
      {...press}
      forbidScaleAnimation
      aria-pressed={isChosen}
      style={{
        flexDirection: 'row',
        justifyContent: 'flex-start',
        gap: s(12),
        minHeight: s(isPhone() ? 52 : 42),
        paddingVertical: s(6),
        paddingHorizontal: s(10),
        borderRadius: Math.min(s(border_radius ?? 0), s(8)),
      }}
    >
      {image ?? (
        <View style={{ width: s(24), alignItems: 'center' }}>
          {icon && <Icon icon={icon} color={color} size={getFontSize(size)} />}
        </View>
      )}
      <View style={{ flex: 1, minWidth: 0 }}>
        <Text numberOfLines={1} style={{ color, fontSize: getFontSize(size) }}>
          {label}
        </Text>
        {detail && (
          <Text numberOfLines={1} style={{ color: subtext_color, fontSize: getFontSize('text-sm'), marginTop: s(2) }}>
            {detail}
          </Text>
        )}
      </View>
      {trailing}
    </ButtonFrame>
  )
}

type FieldProps = {
  value: string
  onChangeText: (text: string) => void
  placeholderKey: string
  icon?: IconDefinition
  onSubmit?: () => void
  autoFocus?: boolean
}

export function DialogField({ placeholderKey, ...field }: FieldProps) {
  const { getInput, getKeyboard } = useGlobalStyles()
  const { login, services } = useAppStore(state => state.application.authentication) ?? {}
  const input = useItemActionsModalStyling().components?.input?._id ?? login?.components?.input?._id
  const keyboard = services?.components?.keyboard?._id ?? login?.components?.keyboard?._id
  return (
    <InputWithKeyboard
      {...field}
      testID="dialog_field_input"
      placeholder={getTranslation(placeholderKey)}
      styling={getInput(input)}
      keyboard={getKeyboard(keyboard)}
      focusKey="dialog-field"
      hasPreferredFocus
      showClearButton
    />
  )
}

type NameFormProps = Pick<PageProps, 'titleKey' | 'onBack'> & {
  placeholderKey: string
  /** Text key of the button. */
  submitKey: string
  name?: string
  /** Returns the text key of an error. Without an error, it has to continue or close the dialog itself. */
  onSubmit: (name: string) => string | undefined
}

export function NameForm({ placeholderKey, submitKey, name: initialName = '', onSubmit, ...page }: NameFormProps) {
  const styling = useItemActionsModalStyling()
  const [name, setName] = useState(initialName)
  const [errorKey, setErrorKey] = useState<string>()
  const submit = () => setErrorKey(onSubmit(name))
  return (
    <DialogStep {...page}>
      <DialogField
        value={name}
        placeholderKey={placeholderKey}
        onSubmit={submit}
        onChangeText={text => {
          setName(text)
          setErrorKey(undefined)
        }}
      />
      <LiveRegion>
        {errorKey && <ModalInfoBanner testID="dialog_name_error" textKey={errorKey} variant="error" />}
      </LiveRegion>
      <ModalButton
        testID="dialog_name_submit"
        styling={styling}
        labelKey={submitKey}
        focusOptions={{ focusKey: 'dialog-submit' }}
        onPress={submit}
        style={{ marginTop: s(12) }}
      />
    </DialogStep>
  )
}

type QuestionProps = Pick<PageProps, 'titleKey' | 'onBack'> & {
  name: string
  onConfirm: () => void
  onCancel: () => void
}

/** Asks for confirmation before something is deleted. The cancel button has the focus at first. */
export function DeleteQuestion({ name, onConfirm, onCancel, ...page }: QuestionProps) {
  const styling = useItemActionsModalStyling()
  const button = { styling, style: { flex: 1 } }
  return (
    <DialogStep {...page} subtitle={name}>
      <View style={{ flexDirection: 'row', gap: getModalButtonGap() }}>
        <ModalButton {...button} testID="dialog_delete_cancel" labelKey="cancel" hasPreferredFocus onPress={onCancel} />
        <ModalButton {...button} testID="dialog_delete_confirm" labelKey="delete" onPress={onConfirm} />
      </View>
    </DialogStep>
  )
}
