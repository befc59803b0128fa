// How a download button looks in each place. What it shows and does is the same everywhere.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { s } from '../app/layout/sizes'
import { getTranslation } from '../app/texts/texts'
import { ButtonFrame } from '../components/buttons/ButtonFrame'
import { ButtonIcon, ButtonSpinner } from '../components/buttons/ButtonIcon'
import { type ButtonStyling, buttonLook } from '../components/buttons/buttonLook'
import { DetailsActionButton } from '../components/buttons/DetailsActionButton'
import { DetailsButton } from '../components/buttons/DetailsButton'
import { RoundPlayerButton } from '../components/buttons/RoundPlayerButton'
import type { FocusOptions } from '../focus/FocusPressable'
import type { Style } from '../focus/style'
import type { ButtonKey } from '../styles/elementStyles'
import { legibleOverPictures } from '../styles/pageColors'
import { DownloadProgressRing } from './DownloadProgressRing'

export type DownloadButtonVariant = 'detailsButtonRow' | 'seasonPicker' | 'videoPlayer' | 'audioPlayer' | 'verticals'

export type DownloadLook = {
  styling: ButtonStyling
  variant?: DownloadButtonVariant
  /** Of a details page held upright: the button stands above its label. */
  text?: string
  /** Of a details page's row. */
  size?: number
  buttonKey?: ButtonKey
  backgroundColor?: string
  isOverPicture?: boolean
  style?: Style
  testIdPrefix?: string
  /** In the place of one that names the state. */
  testID?: string
  focusOptions?: FocusOptions
}

type Props = DownloadLook & {
  icon: IconDefinition
  labelKey: string
  progressText?: string
  isQueued: boolean
  ring?: { downloaded?: number; total?: number }
  onPress: () => void
}

const AUDIO_BUTTON = 40

export function DownloadButtonView(props: Props) {
  const { styling, variant, text, size, buttonKey, backgroundColor, style, testIdPrefix = 'downloadbutton' } = props
  const { icon, labelKey, progressText, isQueued, ring, focusOptions, onPress } = props
  const testID = props.testID ?? `${testIdPrefix}_${labelKey}`
  const customIcon = ring && <DownloadProgressRing {...ring} />
  const playerIcon = customIcon ?? (isQueued && <ButtonSpinner color="white" sizeClass="text-lg" />)
  const state = { icon, customIcon, isLoading: isQueued }
  const spoken = [getTranslation(labelKey), progressText].filter(Boolean).join(' ')
  // A double tap on "Download" doesn't ask at once whether to remove it.
  const press = { accessibilityLabel: spoken, focusOptions: { ...focusOptions, guarded: true }, onPress }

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
        translatedTitle={spoken}
        textVisibility="never"
        customDimension={AUDIO_BUTTON}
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
        color={props.isOverPicture ? legibleOverPictures(color) : color}
        sizeClass={isVertical ? 'text-2xl' : undefined}
      />
    </ButtonFrame>
  )
}
