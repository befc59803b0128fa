import { useEffect, useState } from 'react'
import { imageLoadGate } from '../../app/performance/imageLoadGate'
import { View } from '../../focus/primitives'
import { Image, type ImageProps } from './Image'
import './TileImage.css'

type Props = {
  uri: string
  contentFit?: ImageProps['contentFit']
  width: number | string
  height: number | string
  borderRadius?: number
  disablePlaceholder?: boolean
  testID?: string
}

/** The picture of a tile. A dark ground stands in until it is there. */
export function TileImage(props: Props) {
  const { uri, contentFit, width, height, borderRadius, disablePlaceholder, testID } = props
  const isShown = !useIsHeldBack() && uri !== ''
  return (
    <View style={{ width, height, borderRadius, overflow: 'hidden', zIndex: 0 }}>
      {isShown && <Image key={uri} ofMany uri={uri} contentFit={contentFit} testID={testID} style={FILL} />}
      {!disablePlaceholder && (
        <div className="tile-image-placeholder" data-testid={testID && `${testID}_placeholder`} />
      )}
    </View>
  )
}

const FILL = { width: '100%', height: '100%' }

/** A tile that came into view during a held key waits for its release. */
function useIsHeldBack(): boolean {
  const [isGateClosed, setGateClosed] = useState(imageLoadGate.isPaused)
  useEffect(() => {
    if (!isGateClosed) return
    const open = () => setGateClosed(false)
    if (imageLoadGate.isPaused()) return imageLoadGate.subscribeResume(open)
    open()
  }, [isGateClosed])
  return isGateClosed
}
