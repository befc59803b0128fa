import { type ReactNode, useEffect, useState } from 'react'
import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'
import { onKey } from '../host/input/keys'
import { reloadPage } from '../host/page'
import { centred } from './centred'

type Props = { onPress: () => void; children?: ReactNode }

/** It hears the key itself, as focus may be what has failed. */
function LoadError({ onPress, children }: Props) {
  useEffect(() => onKey(({ name, phase }) => name === 'select' && phase === 'down' && onPress()), [onPress])
  return (
    <View testID="index_androidtv_view_container" style={centred} onClick={onPress}>
      <PlainText testID="index_androidtv_text_label" size="text-xl">
        There was an error loading the app!
      </PlainText>
      {children}
    </View>
  )
}

/** All that is left after a fault outside every page. */
export const RootFailure = () => <LoadError onPress={reloadPage} />

/** So long the page says at least that it tries again: an answer may come at once. */
const LEAST_RETRY_MS = 700

/** `fault`: what the viewer can tell the operator's hotline. */
export function DescriptorError({ fault, retry }: { fault?: string; retry: () => Promise<void> | undefined }) {
  const [isRetrying, setRetrying] = useState(false)
  async function onPress() {
    if (isRetrying) return
    setRetrying(true)
    await Promise.all([retry(), new Promise(resolve => setTimeout(resolve, LEAST_RETRY_MS))])
    setRetrying(false)
  }
  return (
    <LoadError onPress={onPress}>
      <View style={beneath}>
        <PlainText testID="index_androidtv_text_fault" size="text-base">
          {isRetrying ? 'Reconnecting...' : fault}
        </PlainText>
      </View>
    </LoadError>
  )
}

// The text above stays where it is, whatever is said here.
const beneath = { position: 'absolute', top: '56%', left: 0, right: 0 } as const
