import { useState } from 'react'
import { useAppStore } from '../../base/app/stores/appStore'
import { Modal } from '../../kit/modals/Modal'
import { useGlobalStyles } from '../../kit/styles/globalStyles'
import { buildReportExtra } from '../../services/diagnostics/trace/bugReport'
import { BugReportTrigger } from './bugReports/BugReportTrigger'
import { ReportScreen } from './bugReports/ReportScreen'
import { DebugWindow } from './debugWindow/DebugWindow'
import { useDebugKeys } from './debugWindow/useDebugKeys'

type OpenTool = { kind: 'window' | 'pairing' } | { kind: 'report'; extra: string }

/** The tools that a tester can open over the pages. */
export function DebugTools() {
  const [open, setOpen] = useState<OpenTool>()
  const close = () => setOpen(undefined)
  useDebugKeys(() => setOpen(current => current ?? { kind: 'window' }))
  const report = () =>
    setOpen(current => (current?.kind === 'report' ? current : { kind: 'report', extra: buildReportExtra() }))
  return (
    <>
      <BugReportTrigger onReport={report} />
      {open?.kind === 'window' && <DebugWindow onPair={() => setOpen({ kind: 'pairing' })} onClose={close} />}
      {open?.kind === 'report' && <ReportScreen extra={open.extra} onClose={close} />}
      {open?.kind === 'pairing' && <PairingModal onClose={close} />}
    </>
  )
}

function PairingModal({ onClose }: { onClose: () => void }) {
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  return <Modal type="wispel_qr" styling={useGlobalStyles().getModal(modalId)} setShowModal={onClose} />
}
