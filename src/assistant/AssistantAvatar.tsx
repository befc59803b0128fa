import { faComments } from '@fortawesome/free-solid-svg-icons/faComments'
import { useState } from 'react'
import { useAppStore } from '../app/stores/appStore'
import { Icon } from '../components/icons/Icon'
import { Image } from '../components/images/Image'
import { usePanelLook } from './panelLook'

/** A rim of the circle stays in sight: it shows the focus. */
const FRAMED = { width: '86%', height: '86%', borderRadius: '50%' }

/** What stands in the assistant's circle: the operator's small picture, or an icon without one. */
export function AssistantAvatar({ iconSize }: { iconSize: number }) {
  const picture = useAppStore(({ application }) => application.branding?.logos?.favicon)
  const { onAccent } = usePanelLook()
  const [failed, setFailed] = useState<string>()
  if (!picture || picture === failed) return <Icon icon={faComments} color={onAccent} size={iconSize} />
  return <Image uri={picture} testID="assistant_face" style={FRAMED} onError={() => setFailed(picture)} />
}
