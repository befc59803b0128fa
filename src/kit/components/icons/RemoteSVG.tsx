import { addressOrOfflineCopy } from '../../../base/app/items/offlineCopy'
import { Image } from '../images/Image'

type Props = {
  uri: string
  width: number
  height: number
  /** Any CSS colour, including a variable. */
  fill?: string
  testID?: string
  onError?: () => void
}

/** An SVG file, optionally in a single colour. It is loaded as an image, so that scripts in it don't run. */
export function RemoteSVG({ uri, width, height, fill, testID, onError }: Props) {
  if (!fill) return <Image uri={uri} contentFit="contain" testID={testID} style={{ width, height }} onError={onError} />
  const mask = `url(${JSON.stringify(addressOrOfflineCopy(uri))}) center / contain no-repeat`
  return (
    <div data-testid={testID} style={{ width, height, flexShrink: 0, backgroundColor: fill, WebkitMask: mask }}>
      {/* A mask has no error event, but this image has. Both are requested with CORS. */}
      {onError && <img hidden alt="" crossOrigin="anonymous" src={addressOrOfflineCopy(uri)} onError={onError} />}
    </div>
  )
}
