import { Suspense } from 'react'
import { getContentAdapter, getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { s } from '../../../base/app/layout/sizes'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { useContentStore } from '../../../base/app/stores/contentStore'
import type { SubItem } from '../../../base/schemas/subItem'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { View } from '../../../kit/focus/primitives'
import type { Tile } from '../useTile'

const DownloadButton = lazyComponent(() => import('../../downloads/DownloadButton'), 'DownloadButton')

/** The download button of an episode or a similar child of the opened title. */
export function ChildDownload({ tile: { styling, sizing, look }, item }: { tile: Tile; item: SubItem }) {
  const adapter = getSubItemAdapter(item._contentType)
  const openedTitle = useContentStore(() => getContentAdapter(adapter.parentContentType).getNavState().item)
  const parent = adapter.getParentRef(item)
  if (!openedTitle || (parent && parent._id !== openedTitle._id)) return null
  const side = s(25)
  const inset = s(5) + look.imageStyles.margin
  return (
    <View style={{ position: 'absolute', top: sizing.contentHeight - inset - side, right: inset, zIndex: 1 }}>
      <ErrorBoundary level="overlay">
        <Suspense>
          <DownloadButton
            styling={styling}
            mediaAsset={item}
            mediaCollection={openedTitle}
            backgroundColor="transparent"
            isOverImage
            style={{ width: side, height: side }}
          />
        </Suspense>
      </ErrorBoundary>
    </View>
  )
}
