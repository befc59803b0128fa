import { getSize } from '../../host/window/windowSize'

const ofWindowHeight = (share: number) => share * getSize('window').height

/** Heights for pages with a link preview, in CSS pixels. */
export const LINK_TO_HEADER_SIZES = {
  get headerHeight() {
    return ofWindowHeight(0.4)
  },
  get slideHeight() {
    return ofWindowHeight(0.32)
  },
  get contentHeight() {
    return ofWindowHeight(0.6)
  },
  get maxRailsHeight() {
    return ofWindowHeight(0.45)
  },
  get fullHeight() {
    return ofWindowHeight(1)
  },
}
