import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { useEffect, useRef, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { TileImage } from '../../../kit/components/images/TileImage'
import { showToast } from '../../../kit/components/toasts/showToast'
import { View } from '../../../kit/focus/primitives'
import { DialogRow, DialogRows, DialogStep, NameForm } from '../../../kit/modals/dialogComponents'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { formatPlaylistCount, getPlaylistCoverImages, unitPlaylistSources } from '../../../services/playlists/hydration'
import { kindForContentType, normalizeTarget, type SaveTarget } from '../../../services/playlists/model'
import {
  addToPlaylists,
  createPlaylist,
  getPlaylists,
  playlistErrorText,
  type ResolvedPlaylist,
} from '../../../services/playlists/playlists'
import { resolvePlaylistImage } from '../grid/artwork'
import { PlaylistEmptyArt } from '../grid/PlaylistEmptyArt'
import { usePlaylistParents } from '../usePlaylistParents'

type Props = { payload: SaveTarget; onClose: () => void }

export function SaveToPlaylist({ payload, onClose }: Props) {
  const [target] = useState(() => normalizeTarget(payload))
  const kind = kindForContentType(target.type)
  const stored = useProfileStore(state => state.profileStripped?.playlists)
  const playlists = useMemo(() => (kind ? getPlaylists(kind, stored) : []), [kind, stored])
  // Loads the titles in the playlists, and re-renders when covers, counts and check marks may have changed.
  usePlaylistParents(playlists)
  const [isNaming, setNaming] = useState(false)
  const { title_color = '#ffffff' } = useItemActionsModalStyling()

  // The playlist that the viewer has chosen last, while the title is being added to it.
  const pendingId = useRef<string>(undefined)
  useEffect(
    () => () => {
      pendingId.current = undefined
    },
    [],
  )
  async function addTo(id: string): Promise<void> {
    if (pendingId.current === id) return
    pendingId.current = id
    const result = (await addToPlaylists(target, [id]))[id]
    if (result === 'added') showToast('saved_to_playlist', 'success')
    else showToast('error', 'error', result === 'limit_reached' ? { subtitle: 'playlist_limit_reached' } : undefined)
    if (pendingId.current !== id) return
    if (result === 'added') onClose()
    else pendingId.current = undefined
  }

  if (isNaming && kind) {
    return (
      <NameForm
        titleKey="add_new_playlist"
        placeholderKey="playlist_name"
        submitKey="add_to_playlist"
        onBack={() => setNaming(false)}
        onSubmit={name => {
          const created = createPlaylist(name, kind)
          if ('error' in created) return playlistErrorText(created.error)
          void addTo(created.id)
        }}
      />
    )
  }
  return (
    <DialogStep titleKey="add_to_playlist">
      <DialogRows>
        {playlists.map((playlist, index) => {
          const isIncluded = unitPlaylistSources(playlist, target).length > 0
          return (
            <DialogRow
              key={playlist.id}
              testID={`save_to_playlist_${index}`}
              hasPreferredFocus={index === 0}
              label={playlist.name}
              detail={formatPlaylistCount(playlist)}
              image={<Cover playlist={playlist} />}
              isChosen={isIncluded}
              trailing={isIncluded && <IncludedMark />}
              onPress={() => void addTo(playlist.id)}
            />
          )
        })}
      </DialogRows>
      <DialogRow
        testID="save_to_playlist_new"
        label={getTranslation('add_new_playlist')}
        image={
          <View style={{ width: s(COVER_WIDTH), alignItems: 'center' }}>
            <Icon icon={faPlus} color={title_color} size={getFontSize('text-lg')} />
          </View>
        }
        onPress={() => {
          pendingId.current = undefined
          setNaming(true)
        }}
      />
    </DialogStep>
  )
}

const COVER_WIDTH = 48

const IncludedMark = () => <Icon icon={faCircleCheck} color="#0db14b" size={getFontSize('text-lg')} />

function Cover({ playlist }: { playlist: ResolvedPlaylist }) {
  const [width, height] = [Math.round(s(COVER_WIDTH)), Math.round(s(27))]
  const [cover] = getPlaylistCoverImages(playlist, 1)
  if (!cover) return <PlaylistEmptyArt width={width} height={height} borderRadius={s(4)} />
  const uri = resolvePlaylistImage(cover.image, cover.type, width, height)
  return <TileImage uri={uri} width={width} height={height} borderRadius={s(4)} contentFit="cover" />
}
