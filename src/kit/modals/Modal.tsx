/*
 * Chooses the content of a dialog by its `type` and puts it into a card inside `ModalShell`. Four
 * types have components of their own; the others are described by `MODAL_CONFIGS` and drawn by the
 * layout that their entry names. Closing only calls `setShowModal(false)`, so the parent must then
 * unmount the dialog. The prop types are derived from the same configuration, so that a caller
 * can't leave out a handler that one of the buttons needs.
 */
import { Suspense } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { useLayoutVersion } from '../../base/app/layout/layoutMemo'
import { getLandscapeModeWidth, getRealWidth, s } from '../../base/app/layout/sizes'
import { modalRegistry } from '../../base/app/registries'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { View } from '../focus/primitives'
import type { ModalStyle } from '../styles/globalStyles'
import { modalCardStyle } from './cardStyle'
import { DescriptionModal, type DescriptionModalProps } from './DescriptionModal'
import { EasUpdateModal, type EasUpdateModalProps } from './EasUpdateModal'
import { ModalShell, type ModalShellProps } from './ModalShell'
import { QuickMenuModal, type QuickMenuModalProps } from './QuickMenuModal'
import { MODAL_CONFIGS, type ModalAction, type ModalConfig } from './questions/configs'
import { MODAL_LAYOUTS, type ModalLayoutContext } from './questions/layouts'

type ConfiguredType = keyof typeof MODAL_CONFIGS
type CustomType = 'description' | 'quickmenu' | 'eas_update' | 'wispel_qr'
export type ModalType = ConfiguredType | CustomType

type DialogProps = Pick<ModalShellProps, 'bypassPlayerPortal' | 'portalHostName' | 'focusKey'> & {
  styling: ModalStyle
  /** Called with false when the dialog should close. */
  setShowModal?: (show: false) => void
  testID?: string
}

// The required props of a dialog follow from its entry in `MODAL_CONFIGS`.
type ActionOf<Config extends ModalConfig> =
  Config['buttons'][number]['action'] | (Config extends { expiry: infer Action } ? Action : never)

/**
 * `unknown` adds nothing to an intersection, so each condition that fails drops out. An entry with
 * a `submit` button and an `error` banner thus requires both `submitChoice` and `error`. The
 * record at the end is indexed by the layout, which picks the fields for that layout.
 */
type RequiredPropsOf<Config extends ModalConfig> = ('close' extends ActionOf<Config>
  ? Required<Pick<DialogProps, 'setShowModal'>>
  : unknown) &
  ('submit' extends ActionOf<Config> ? { submitChoice: () => void } : unknown) &
  ('submit2' extends ActionOf<Config> ? { submitChoice2: () => void } : unknown) &
  (Config extends { banner: { variant: 'error' } } ? { error: string } : unknown) &
  {
    confirmation: Pick<ModalLayoutContext, 'title' | 'subtext'>
    status: Config extends { showProgram: true } ? Pick<ModalLayoutContext, 'program'> : unknown
    countdown: Pick<ModalLayoutContext, 'timerTime'>
    'program-confirm': Required<Pick<ModalLayoutContext, 'program'>>
    choice: Pick<ModalLayoutContext, 'program'>
  }[Config['layout']]

/**
 * Indexing the mapped type by all its keys turns it into a union, in which `type` determines the
 * other required props.
 */
type ConfiguredProps = {
  [Type in ConfiguredType]: DialogProps & { type: Type } & RequiredPropsOf<(typeof MODAL_CONFIGS)[Type]>
}[ConfiguredType]

export type ModalProps =
  | ConfiguredProps
  | (DialogProps & { type: 'description' } & Pick<DescriptionModalProps, 'data'>)
  | (DialogProps & { type: 'quickmenu' } & Pick<QuickMenuModalProps, 'data'>)
  | (DialogProps & { type: 'eas_update' } & Pick<EasUpdateModalProps, 'submitChoice'>)
  | (DialogProps & { type: 'wispel_qr' })

/** A dialog over the page. It is open for as long as it is mounted. */
export function Modal(props: ModalProps) {
  // The boundary is outside the shell, so an error while rendering the shell or its content also
  // asks the parent to close the dialog.
  return (
    <ErrorBoundary level="overlay" onError={() => props.setShowModal?.(false)}>
      <ModalBox {...props} />
    </ErrorBoundary>
  )
}

function ModalBox(props: ModalProps) {
  const { type, styling, setShowModal, testID = 'modal', bypassPlayerPortal, portalHostName, focusKey } = props
  const close = () => setShowModal?.(false)
  // Re-renders for a new window size.
  useLayoutVersion()
  const box = {
    width: widthOf(type),
    maxWidth: isPhone() ? '92vw' : `min(94vw, ${s(514)}px)`,
    ...modalCardStyle(styling),
  }
  // Undefined if nothing is registered for the type; for `wispel_qr`, the card then stays empty.
  const Registered = modalRegistry.get(type)
  return (
    <ModalShell onClose={close} {...{ bypassPlayerPortal, portalHostName, focusKey }}>
      <View testID={`${testID}_modal_view_container`} style={box}>
        {props.type === 'description' ? (
          <DescriptionModal styling={styling} data={props.data} onPressClose={close} />
        ) : props.type === 'quickmenu' ? (
          <QuickMenuModal styling={styling} data={props.data} onPressClose={close} />
        ) : props.type === 'eas_update' ? (
          <EasUpdateModal styling={styling} submitChoice={props.submitChoice} />
        ) : props.type === 'wispel_qr' ? (
          <Suspense>{Registered && <Registered styling={styling} onPressClose={close} />}</Suspense>
        ) : (
          <ConfiguredModal {...props} testID={testID} onClose={close} />
        )}
      </View>
    </ModalShell>
  )
}

/**
 * Widens the union so that fields which only some types have can be read from any of them, as
 * undefined where they are missing.
 */
type OptionalProps = { submitChoice?: () => void; submitChoice2?: () => void } & Partial<ModalLayoutContext>

function ConfiguredModal(props: ConfiguredProps & { testID: string; onClose: () => void }) {
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const { type, testID, styling, onClose } = props
  const { submitChoice, submitChoice2, title, subtext, program, error, timerTime }: OptionalProps = props
  const actions = { close: onClose, submit: submitChoice, submit2: submitChoice2 }
  // An action without a handler does nothing.
  const onAction = (action: ModalAction) => actions[action]?.()
  const ctx = { styling, testID, onAction, title, subtext, program, error, timerTime }

  const config: ModalConfig = MODAL_CONFIGS[type]
  const Layout = MODAL_LAYOUTS[config.layout]
  // The network dialog takes its title from the live connection state, so the title changes if the
  // connection does while it is open. The entry is copied, because `MODAL_CONFIGS` is shared.
  if (type !== 'network_status_changed') return <Layout config={config} ctx={ctx} />
  const titleKey = connected ? 'network_connected' : 'network_connection_lost'
  return <Layout config={{ ...config, titleKey }} ctx={ctx} />
}

// Without a width, a dialog is as wide as its content.
function widthOf(type: ModalType): number | undefined {
  // Must come before the general phone case, which would otherwise give this type 0.88 of the real
  // width.
  if (type === 'live_start_mode') return isPhone() ? getLandscapeModeWidth() * 0.55 : undefined
  if (isPhone()) return getRealWidth() * 0.88
  if (type === 'remove_download' || type === 'failed_download') return s(514)
  // Off phones, the quick menu gets 306 design units and the remaining types 442.
  return s(type === 'quickmenu' ? 306 : 442)
}
