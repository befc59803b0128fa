import { useContext, useEffect, useRef, useState } from 'react'
import { imageLoadGate } from '../../../base/app/performance/imageLoadGate'
import { RowVisibilityContext } from '../../focus/lists/rowVisibility'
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

export function TileImage(props: Props) {
  const { uri, contentFit, width, height, borderRadius, disablePlaceholder, testID } = props
  const box = useRef<HTMLDivElement>(null)
  const isNear = useIsNearViewport(box)
  const isShown = !useIsLoadDelayed() && isNear && uri !== ''
  return (
    <View ref={box} style={{ width, height, borderRadius, overflow: 'hidden', zIndex: 0 }}>
      {isShown && <Image key={uri} isBatched uri={uri} contentFit={contentFit} testID={testID} style={FILL} />}
      {!disablePlaceholder && (
        <div
          className="tile-image-placeholder"
          data-testid={testID && `${testID}_placeholder`}
          style={placeholderStyle()}
        />
      )}
    </View>
  )
}

function placeholderStyle() {
  const { background } = getImageStyles()
  return isVisibleColor(background) ? { background } : undefined
}

const FILL = { width: '100%', height: '100%' }

/** Whether the image has to wait for `imageLoadGate`. */
function useIsLoadDelayed(): boolean {
  const row = useContext(RowVisibilityContext)
  const [isDelayed, setDelayed] = useState(() => imageLoadGate.isPaused() || row?.isFar === true)
  useEffect(() => {
    if (!isDelayed) return
    const endDelay = () => setDelayed(false)
    if (imageLoadGate.isPaused() || row?.isFar) return imageLoadGate.subscribeResume(endDelay, row)
    endDelay()
  }, [isDelayed, row])
  return isDelayed
}
