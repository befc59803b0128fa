import { useContext, useEffect, useRef, useState } from 'react'
import { imageLoadGate } from '../../app/performance/imageLoadGate'
import { LineVisibilityContext } from '../../focus/lists/lineVisibility'
import { View } from '../../focus/primitives'
import { isVisibleColor } from '../../styles/colors'
import { getImageStyles } from '../../styles/elementStyles'
import { Image, type ImageProps } from './Image'
import { useIsNearViewport } from './nearViewport'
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

/** The picture of a tile. The operator's ground for pictures stands in until it is there, else a dark one. */
export function TileImage(props: Props) {
  const { uri, contentFit, width, height, borderRadius, disablePlaceholder, testID } = props
  const box = useRef<HTMLDivElement>(null)
  const isNear = useIsNearViewport(box)
  const isShown = !useIsHeldBack() && isNear && uri !== ''
  return (
    <View ref={box} style={{ width, height, borderRadius, overflow: 'hidden', zIndex: 0 }}>
      {isShown && <Image key={uri} ofMany uri={uri} contentFit={contentFit} testID={testID} style={FILL} />}
      {!disablePlaceholder && (
        <div className="tile-image-placeholder" data-testid={testID && `${testID}_placeholder`} style={ground()} />
      )}
    </View>
  )
}

function ground() {
  const { background } = getImageStyles()
  return isVisibleColor(background) ? { background } : undefined
}

const FILL = { width: '100%', height: '100%' }

/** A tile that came into view during a held key waits for its release, one that was drawn ahead until it is near. */
function useIsHeldBack(): boolean {
  const row = useContext(LineVisibilityContext)
  const [isHeldBack, setHeldBack] = useState(() => imageLoadGate.isPaused() || row?.isFar === true)
  useEffect(() => {
    if (!isHeldBack) return
    const open = () => setHeldBack(false)
    if (imageLoadGate.isPaused() || row?.isFar) return imageLoadGate.subscribeResume(open, row)
    open()
  }, [isHeldBack, row])
  return isHeldBack
}
