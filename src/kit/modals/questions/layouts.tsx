/*
 * Turns a dialog's configuration and the caller's data into its content, with one component for
 * each kind of layout. Each layout chooses the texts and hands them to `Column`, which adds the
 * buttons or, without any, an element that holds the focus. Presses and the end of a countdown
 * both leave through `ctx.onAction`, and nothing here closes the dialog. Where a title isn't
 * shown, most layouts still render it for screen readers.
 */
import { faBell } from '@fortawesome/free-solid-svg-icons/faBell'
import type { ReactNode } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../components/icons/Icon'
import { VisuallyHidden } from '../../components/texts/LiveRegion'
import { FocusPressable } from '../../focus/FocusPressable'
import { View } from '../../focus/primitives'
import type { ModalStyle } from '../../styles/globalStyles'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { DialogTexts } from '../DialogLayer'
import { ModalText } from '../ModalText'
import { getModalOuterPadding } from '../spacing'
import type { ModalProgram } from './airtime'
import type { ModalAction, ModalConfig } from './configs'
import { ModalButtonRow } from './ModalButtonRow'
import { ModalInfoBanner } from './ModalInfoBanner'
import { ModalProgramHeader } from './ModalProgramHeader'
import { useModalTimer } from './useModalTimer'

/** Data and callbacks that a layout gets from the caller of the dialog. */
export type ModalLayoutContext = {
  styling: ModalStyle
  testID: string
  onAction: (action: ModalAction) => void
  /**
   * Replaces the configured title in a `confirmation`. The other layouts don't read it.
   */
  title?: string
  subtext?: string
  /**
   * A `status` dialog shows it if its configuration has `showProgram`, the `program-confirm` and
   * `choice` layouts whenever it is given.
   */
  program?: ModalProgram
  /**
   * The finished text for a banner without a `textKey`. It isn't translated.
   */
  error?: string
  /** The length of the countdown, in whole seconds. */
  timerTime?: number
}

type Props = { config: ModalConfig; ctx: ModalLayoutContext }

function ConfirmationLayout({ config, ctx }: Props) {
  const centred = config.centerContent
  // An empty string from the caller counts as given, so it hides the configured subtext. Only a
  // missing one falls back to it.
  const subtext = ctx.subtext ?? getTranslation(config.subtextKey)
  return (
    <Column config={config} ctx={ctx}>
      <ModalText styling={ctx.styling} size="text-2xl" centred={centred} numberOfLines={2}>
        {ctx.title ?? getTranslation(config.titleKey)}
      </ModalText>
      {subtext && (
        <ModalText styling={ctx.styling} size="text-lg" centred={centred}>
          {subtext}
        </ModalText>
      )}
      {config.centerIcon && (
        <Icon icon={config.centerIcon} color={ON_PAGE_COLOR} size={s(100)} style={{ alignSelf: 'center' }} />
      )}
    </Column>
  )
}

/**
 * `showProgram` alone isn't enough: without a programme from the caller, the normal title appears,
 * so the dialog still says what it is about.
 */
function StatusLayout({ config, ctx }: Props) {
  return (
    <Column config={config} ctx={ctx}>
      {config.showProgram && ctx.program ? (
        <>
          <HiddenTitle {...config} />
          <ModalProgramHeader program={ctx.program} styling={ctx.styling} />
        </>
      ) : (
        <TitleWithInfo config={config} ctx={ctx} />
      )}
      <Banner config={config} ctx={ctx} />
    </Column>
  )
}

/** A dialog whose `expiry` action is executed automatically when the countdown ends. */
function CountdownLayout({ config, ctx }: Props) {
  // A countdown without an `expiry` ends like a press on a closing button.
  const { expiry = 'close' } = config
  // The same `timerTime` decides whether the banner shows the seconds: with 30 it ends in the
  // remaining number and the word for seconds, but with 0 or none it shows its text alone.
  const { remaining } = useModalTimer({ seconds: ctx.timerTime, onExpire: () => ctx.onAction(expiry) })
  return (
    <Column config={config} ctx={ctx}>
      <TitleWithInfo config={config} ctx={ctx} />
      <Banner
        config={config}
        ctx={ctx}
        suffix={ctx.timerTime ? `${remaining} ${getTranslation('seconds')}` : undefined}
      />
    </Column>
  )
}

/** The programme's name replaces the title. */
function ProgramConfirmLayout({ config, ctx }: Props) {
  // With a `noticeKey`, the notice stands in for the title, and `titleKey` isn't read at all.
  // Without a programme, the rest of the dialog is still shown.
  const { styling, program } = ctx
  return (
    <Column config={config} ctx={ctx}>
      {config.noticeKey ? (
        <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: s(10) }}>
          <Icon icon={faBell} color={styling.title_color} size={getFontSize('text-2xl')} />
          <ModalText styling={styling} size="text-2xl">
            {getTranslation(config.noticeKey)}
          </ModalText>
        </View>
      ) : (
        <HiddenTitle {...config} />
      )}
      {program && <ModalProgramHeader program={program} styling={styling} />}
    </Column>
  )
}

function ChoiceLayout({ config, ctx }: Props) {
  return (
    <Column config={config} ctx={ctx}>
      {config.hideTitle ? <HiddenTitle {...config} /> : <TitleWithInfo config={config} ctx={ctx} />}
      {ctx.program && <ModalProgramHeader program={ctx.program} styling={ctx.styling} />}
    </Column>
  )
}

/**
 * The keys have to stay equal to the names in `ModalConfig['layout']`.
 */
export const MODAL_LAYOUTS = {
  confirmation: ConfirmationLayout,
  status: StatusLayout,
  countdown: CountdownLayout,
  'program-confirm': ProgramConfirmLayout,
  choice: ChoiceLayout,
}

const HiddenTitle = ({ titleKey }: ModalConfig) => <VisuallyHidden>{getTranslation(titleKey)}</VisuallyHidden>

/**
 * Reads the configuration alone, so a `title` or `subtext` from the caller has no effect in the
 * layouts that use it.
 */
function TitleWithInfo({ config, ctx: { styling } }: Props) {
  return (
    <>
      <ModalText styling={styling} size="text-2xl">
        {getTranslation(config.titleKey)}
      </ModalText>
      {config.subtextKey && (
        <ModalText styling={styling} size="text-base" isSubtext style={{ fontWeight: 'bold' }}>
          {getTranslation(config.subtextKey)}
        </ModalText>
      )}
    </>
  )
}

/**
 * `literal` follows from the missing `textKey`: the caller's `error` is then shown as it is, while
 * a `textKey` is looked up as a translation. If both are missing, the banner appears with an empty
 * text.
 */
function Banner({ config: { banner, showSpinner }, ctx, suffix }: Props & { suffix?: string }) {
  if (!banner) return null
  return (
    <ModalInfoBanner
      textKey={banner.textKey ?? ctx.error ?? ''}
      literal={banner.textKey === undefined}
      variant={banner.variant}
      suffix={suffix}
      showSpinner={showSpinner}
      testID={`${ctx.testID}_banner`}
    />
  )
}

/**
 * The common frame of all layouts. The buttons stay outside `DialogTexts`, which wraps just the
 * layout's own content. An empty list of buttons, as in `recording_waiting`, must still leave
 * something to focus.
 */
function Column({ config, ctx, children }: Props & { children: ReactNode }) {
  const { styling, testID, onAction } = ctx
  return (
    <View testID={`${testID}_view_container`} style={{ margin: getModalOuterPadding(), gap: s(10) }}>
      <DialogTexts>{children}</DialogTexts>
      {config.buttons.length > 0 ? (
        <ModalButtonRow buttons={config.buttons} styling={styling} onAction={onAction} testID={`${testID}_buttons`} />
      ) : (
        <FocusHolder />
      )}
    </View>
  )
}

// Takes the focus in a dialog without buttons. Otherwise the arrow keys and OK would still control the page below it.
function FocusHolder() {
  // The element is positioned absolutely, so it takes up no space and adds no gap to the column.
  const { testID, accessibilityLabel } = a11yProps(['modal', 'info_banner', 'button'])
  return (
    <FocusPressable
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      focusOptions={{ focusKey: 'modal-holder' }}
      style={{ position: 'absolute' }}
    />
  )
}
