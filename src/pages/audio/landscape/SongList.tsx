// The list of an album's songs or a playlist's entries at the right edge of the player.
import { isWeb } from '../../../base/app/device/platform'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { Screen } from '../../../kit/focus/Screen'
import { SongTile, songTileHeight } from '../lists/SongTile'
import { playSongRow, songRows } from '../lists/songRows'
import type { AudioUIState } from '../screen/useAudioUI'

const listWidth = () => s(isWeb() ? 200 : 300)

/** The width that the open list takes from the controls beside it. */
export const songListInset = ({ panel }: AudioUIState) => (panel === 'songs' ? listWidth() + s(20) : 0)

export function SongList({ player }: { player: AudioUIState }) {
  const { audioType, contentState, horizontalMargin } = player
  const rows = useMemo(() => songRows(audioType, contentState), [audioType, contentState])
  const current = Math.max(
    0,
    rows.findIndex(row => row.isSelected),
  )
  return (
    <Screen
      testID="audio_landscape_view_container_10"
      focusOptions={{ restoreFocusOnUnmount: true }}
      className="player-fade-in"
      style={{ position: 'absolute', top: '5%', right: horizontalMargin, width: listWidth(), height: '70%' }}
    >
      <ItemSizeEvaluator
        type="row"
        data={rows}
        keyExtractor={({ id }) => id}
        focusKey="song"
        trapFocusUp
        trapFocusDown
        trapFocusLeft
        trapFocusRight
        initialFocusIndex={current}
        initialScrollIndex={current}
        itemSize={songTileHeight()}
        itemSeperatorSize={s(4)}
        viewportOffset={2 * (songTileHeight() + s(4))}
        style={{ flex: 1 }}
        renderItem={({ item: { id, ...row }, index }) => (
          <SongTile
            {...row}
            focusOptions={{ focusKey: `song-${index}` }}
            onPress={() => {
              playSongRow(id)
              player.showButton('player-button-row')
            }}
          />
        )}
      />
    </Screen>
  )
}
