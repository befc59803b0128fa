import { useState } from 'react'
import { isBrowser } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { ModalButton } from '../../../kit/components/buttons/ModalButton'
import { LiveRegion } from '../../../kit/components/texts/LiveRegion'
import { DialogFrame } from '../../../kit/modals/DialogFrame'
import { DialogField, DialogStep } from '../../../kit/modals/dialogComponents'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { ModalInfoBanner } from '../../../kit/modals/questions/ModalInfoBanner'
import { sendBugReport } from '../../../services/diagnostics/trace/bugReport'

const MESSAGES = {
  empty: { textKey: 'bug_report_empty', variant: 'error' },
  failed: { textKey: 'bug_report_failed', variant: 'error' },
  sent: { textKey: 'bug_report_sent', variant: 'success' },
} as const

/** Lets a tester describe a problem. */
export function ReportScreen({ extra, onClose }: { extra: string; onClose: () => void }) {
  const styling = useItemActionsModalStyling()
  const [text, setText] = useState('')
  const [state, setState] = useState<'typing' | 'sending' | keyof typeof MESSAGES>('typing')
  const message = state !== 'typing' && state !== 'sending' ? MESSAGES[state] : undefined

  const send = () => {
    if (!text.trim()) return setState('empty')
    setState('sending')
    sendBugReport(text.trim(), extra).then(
      () => setState('sent'),
      () => setState('failed'),
    )
  }
  const button = { styling, style: { marginTop: s(12) } }
  return (
    <DialogFrame testID="bug_report_dialog" onClose={onClose}>
      <DialogStep titleKey="bug_report" subtitle={getTranslation('bug_report_info')}>
        {state !== 'sent' && (
          <DialogField
            autoFocus={isBrowser()}
            value={text}
            placeholderKey="bug_report_text"
            onSubmit={send}
            onChangeText={typed => {
              setText(typed)
              setState('typing')
            }}
          />
        )}
        <LiveRegion>{message && <ModalInfoBanner {...message} testID={`bug_report_${state}`} />}</LiveRegion>
        {state === 'sent' ? (
          <ModalButton {...button} key="close" labelKey="close" hasPreferredFocus onPress={onClose} />
        ) : (
          <ModalButton
            {...button}
            key="send"
            labelKey="send"
            loading={state === 'sending'}
            focusOptions={{ focusKey: 'dialog-submit' }}
            onPress={send}
            testID="bug_report_send"
          />
        )}
      </DialogStep>
    </DialogFrame>
  )
}
