// Renders the download button in the style of the page or player around it.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { s } from '../../base/app/layout/sizes'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { ButtonIcon, ButtonSpinner } from '../../kit/components/buttons/ButtonIcon'
import { type ButtonStyling, buttonLook } from '../../kit/components/buttons/buttonLook'
import { DetailsActionButton } from '../../kit/components/buttons/DetailsActionButton'
import { DetailsButton } from '../../kit/components/buttons/DetailsButton'
import { RoundPlayerButton } from '../../kit/components/buttons/RoundPlayerButton'
import type { FocusOptions } from '../../kit/focus/FocusPressable'
import type { Style } from '../../kit/focus/style'
import type { ButtonKey } from '../../kit/styles/elementStyles'
import { legibleColorOverImages } from '../../kit/styles/pageColors'
import { DownloadProgressRing } from './DownloadProgressRing'

export type DownloadButtonVariant = 'detailsButtonRow' | 'seasonPicker' | 'videoPlayer' | 'audioPlayer' | 'verticals'

export type DownloadButtonStyling = {
  styling: ButtonStyling
  variant?: DownloadButtonVariant
  /** Only whether `text` and `size` are set matters, not their values. */
  text?: string
  size?: number
  buttonKey?: ButtonKey
  backgroundColor?: string
  isOverImage?: boolean
  style?: Style
  testIdPrefix?: string
  testID?: string
  focusOptions?: FocusOptions
}

type Props = DownloadButtonStyling & {
  icon: IconDefinition
  labelKey: string
  progressText?: string
  isQueued: boolean
  ring?: { downloaded?: number; total?: number }
  onPress: () => void
}

const AUDIO_BUTTON_SIZE = 40

export function DownloadButtonView(props: Props) {
  const { styling, variant, text, size, buttonKey, backgroundColor, style, testIdPrefix = 'downloadbutton' } = props
  const { icon, labelKey, progressText, isQueued, ring, focusOptions, onPress } = props
  const testID = props.testID ?? `${testIdPrefix}_${labelKey}`
  const customIcon = ring && <DownloadProgressRing {...ring} />
  const playerIcon = customIcon ?? (isQueued && <ButtonSpinner color="white" sizeClass="text-lg" />)
  const state = { icon, customIcon, isLoading: isQueued }
  const label = [getTranslation(labelKey), progressText].filter(Boolean).join(' ')
  // `guarded` ignores the second tap of a double tap, which would offer to remove the new download.
  const press = { accessibilityLabel: label, focusOptions: { ...focusOptions, guarded: true }, onPress }

  if (variant === 'videoPlayer') {
    const player = { styling, style, text: 'download', testID: 'downloadbutton_videoplayer' }
    return <RoundPlayerButton {...press} {...player} icon={icon} customIcon={playerIcon} noMargin />
  }
  if (variant === 'audioPlayer') {
    return (
      <RoundPlayerButton
        {...press}
        styling={styling}
        icon={icon}
        customIcon={playerIcon}
        iconColor="white"
        customDimension={AUDIO_BUTTON_SIZE}
        noMargin
        testID="downloadbutton_audioplayer"
        style={[{ backgroundColor }, style]}
      />
    )
  }
  if (text) {
    return (
      <DetailsActionButton
        {...press}
        variant="icon-secondary"
        styling={styling}
        buttonKey={buttonKey}
        {...state}
        text={labelKey}
        subtitle={progressText}
        testID={testID}
        style={style}
      />
    )
  }
  if (size || variant === 'detailsButtonRow' || variant === 'seasonPicker') {
    return (
      <DetailsButton
        {...press}
        {...state}
        variant="icon-secondary"
        styling={styling}
        buttonKey={buttonKey}
        literalText={progressText}
        testID={testID}
        style={style}
      />
    )
  }
  const isVertical = variant === 'verticals'
  const { box, color } = buttonLook(styling, isVertical ? undefined : buttonKey)
  const shape = isVertical
    ? {
        width: s(46),
        height: s(46),
        borderRadius: s(24),
        marginBottom: s(20),
        backgroundColor: (styling.components?.button?._id && box.backgroundColor) || 'rgba(255,255,255,0.15)',
      }
    : { ...box, width: s(46), height: s(46), ...(backgroundColor && { backgroundColor, borderWidth: 0 }) }
  return (
    <ButtonFrame {...press} testID={isVertical ? 'verticals_action_download_button' : testID} style={[shape, style]}>
      <ButtonIcon
        {...state}
        color={props.isOverImage ? legibleColorOverImages(color) : color}
        sizeClass={isVertical ? 'text-2xl' : undefined}
      />
    </ButtonFrame>
  )
}
