import { addressOrOfflineCopy } from '../../app/items/offlineCopy'
import { Image } from '../images/Image'

type Props = {
  uri: string
  width: number
  height: number
  /** Any colour of a style sheet, its variables too. */
  fill?: string
  testID?: string
  onError?: () => void
}

/** A drawing from an address, in one colour if wanted. It is only ever a picture: nothing in it can run. */
export function RemoteSVG({ uri, width, height, fill, testID, onError }: Props) {
  if (!fill) return <Image uri={uri} contentFit="contain" testID={testID} style={{ width, height }} onError={onError} />
  const mask = `url(${JSON.stringify(addressOrOfflineCopy(uri))}) center / contain no-repeat`
  return (
    <div data-testid={testID} style={{ width, height, flexShrink: 0, backgroundColor: fill, WebkitMask: mask }}>
      {/* A mask doesn't tell that it failed. This asks in the same way, so that both share one answer. */}
      {onError && <img hidden alt="" crossOrigin="anonymous" src={addressOrOfflineCopy(uri)} onError={onError} />}
    </div>
  )
}
