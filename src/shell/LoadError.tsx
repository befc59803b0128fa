import { type ReactNode, useEffect, useState } from 'react'
import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'
import { onAnyPress } from '../host/input/anyPress'
import { reloadPage } from '../host/page'
import { NoInternetNotice } from '../navigation/NoInternetNotice'
import { centeredScreen } from './centeredScreen'

const LoadError = ({ children }: { children?: ReactNode }) => (
  <View testID="index_androidtv_view_container" style={centeredScreen}>
    <PlainText testID="index_androidtv_text_label" size="text-xl">
      There was an error loading the app!
    </PlainText>
    {children}
  </View>
)

/** All that is left after a fault outside every page. */
export function RootFailure() {
  useEffect(() => onAnyPress(reloadPage), [])
  return <LoadError />
}

/** `fault`: what the viewer can tell the operator's hotline. */
type StartFailure = { fault?: string; retry: () => Promise<void> | undefined }

/** Of a television, which says that it is reconnecting whether something is pressed or not. */
export function ConnectionErrorScreen({ fault, retry }: StartFailure) {
  useRetryByPress(retry)
  return <NoInternetNotice fault={fault} />
}

export function DescriptorErrorScreen({ fault, retry }: StartFailure) {
  const isRetrying = useRetryByPress(retry)
  return (
    <LoadError>
      <View style={beneath}>
        <PlainText testID="index_androidtv_text_fault" size="text-base">
          {isRetrying ? 'Reconnecting...' : fault}
        </PlainText>
      </View>
    </LoadError>
  )
}

/** So long the page says at least that it tries again: an answer may come at once. */
const LEAST_RETRY_MS = 700

function useRetryByPress(retry: StartFailure['retry']): boolean {
  const [isRetrying, setRetrying] = useState(false)
  useEffect(() => {
    if (isRetrying) return
    return onAnyPress(async () => {
      setRetrying(true)
      await Promise.all([retry(), new Promise(resolve => setTimeout(resolve, LEAST_RETRY_MS))])
      setRetrying(false)
    })
  }, [isRetrying, retry])
  return isRetrying
}

// The text above stays where it is, whatever is said here.
const beneath = { position: 'absolute', top: '56%', left: 0, right: 0 } as const
