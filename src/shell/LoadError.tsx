import { type ReactNode, useEffect, useState } from 'react'
import { onAnyPress } from '../base/host/input/anyPress'
import { reloadPage } from '../base/host/page'
import { CentredText } from '../kit/components/texts/CentredText'
import { View } from '../kit/focus/primitives'
import { centeredScreen } from './centeredScreen'
import { NoInternetNotice } from './navigation/NoInternetNotice'

const LoadError = ({ children }: { children?: ReactNode }) => (
  <View testID="index_androidtv_view_container" style={centeredScreen}>
    <CentredText testID="index_androidtv_text_label" size="text-xl">
      There was an error loading the app!
    </CentredText>
    {children}
  </View>
)

/** Shown after an error that no other boundary has caught. */
export function RootFailure() {
  useEffect(() => onAnyPress(reloadPage), [])
  return <LoadError />
}

/** `fault`: details that the viewer can give to the operator's support. */
type StartFailure = { fault?: string; retry: () => Promise<void> | undefined }

/** Shown on televisions only. */
export function ConnectionErrorScreen({ fault, retry }: StartFailure) {
  useRetryByPress(retry)
  return <NoInternetNotice fault={fault} />
}

export function DescriptorErrorScreen({ fault, retry }: StartFailure) {
  const isRetrying = useRetryByPress(retry)
  return (
    <LoadError>
      <View style={faultPosition}>
        <CentredText testID="index_androidtv_text_fault" size="text-base">
          {isRetrying ? 'Reconnecting...' : fault}
        </CentredText>
      </View>
    </LoadError>
  )
}

/** On `DescriptorErrorScreen`, a failed retry shows "Reconnecting..." for at least this time. */
const MIN_RETRY_MS = 700

function useRetryByPress(retry: StartFailure['retry']): boolean {
  const [isRetrying, setRetrying] = useState(false)
  useEffect(() => {
    if (isRetrying) return
    return onAnyPress(async () => {
      setRetrying(true)
      await Promise.all([retry(), new Promise(resolve => setTimeout(resolve, MIN_RETRY_MS))])
      setRetrying(false)
    })
  }, [isRetrying, retry])
  return isRetrying
}

// Positioned absolutely, so that the text above doesn't move when this one changes.
const faultPosition = { position: 'absolute', top: '56%', left: 0, right: 0 } as const
