import { faComments } from '@fortawesome/free-solid-svg-icons/faComments'
import { useState } from 'react'
import { useAppStore } from '../../base/app/stores/appStore'
import { Icon } from '../../kit/components/icons/Icon'
import { Image } from '../../kit/components/images/Image'
import { useAssistantColors } from './colors'

/** The image is smaller than the circle around it, whose edge stays visible. */
const IMAGE_STYLE = { width: '86%', height: '86%', borderRadius: '50%' }

/** The operator's favicon, or else an icon. */
export function AssistantAvatar({ iconSize }: { iconSize: number }) {
  const favicon = useAppStore(({ application }) => application.branding?.logos?.favicon)
  const { onAccent } = useAssistantColors()
  const [failedUrl, setFailedUrl] = useState<string>()
  if (!favicon || favicon === failedUrl) return <Icon icon={faComments} color={onAccent} size={iconSize} />
  return <Image uri={favicon} testID="assistant_face" style={IMAGE_STYLE} onError={() => setFailedUrl(favicon)} />
}
