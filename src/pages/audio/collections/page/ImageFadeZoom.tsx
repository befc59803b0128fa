import { Image } from '../../../../kit/components/images/Image'
import { type Style, toCss } from '../../../../kit/focus/style'
import './ImageFadeZoom.css'

/** The background image of a page. */
export const ImageFadeZoom = ({ uri, style }: { uri: string | undefined; style?: Style }) => (
  <div className="backdrop-fades" style={toCss(style)}>
    <Image uri={uri} style={{ width: '100%', height: '100%' }} />
  </div>
)
