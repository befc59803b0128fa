import { useEffect } from 'react'
import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'
import { onKey } from '../host/input/keys'
import { reloadPage } from '../host/page'
import { centred } from './centred'

export function LoadError({ onClick }: { onClick?: () => void }) {
  return (
    <View testID="index_androidtv_view_container" style={centred} onClick={onClick}>
      <PlainText testID="index_androidtv_text_label" size="text-xl">
        There was an error loading the app!
      </PlainText>
    </View>
  )
}

/** All that is left after a fault outside every page. It hears the key itself, as focus may be what has failed. */
export function RootFailure() {
  useEffect(() => onKey(({ name, phase }) => name === 'select' && phase === 'down' && reloadPage()), [])
  return <LoadError onClick={reloadPage} />
}
