/*
 * Renders the one panel that is open over the wide player, or nothing. Since a single value names
 * the panel, opening one replaces another.
 */
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { onSelectedItem } from '../../../services/audio/skip'
import { SettingsView } from '../../player/panels/settings/SettingsView'
import { TextSizingView } from '../../player/panels/settings/TextSizingView'
import { audioHandleRef } from '../controls/audioPosition'
import { chapterPanel } from '../lists/chapterPanel'
import { EpisodesSelection } from '../lists/EpisodesSelection'
import { TextItemList } from '../lists/TextItemList'
import type { AudioUIState } from '../screen/useAudioUI'
import { SongList } from './SongList'

export function LandscapePanels({ player, styling }: { player: AudioUIState; styling: PlayerDescriptor }) {
  // The default lets `chapterPanel` receive an object even before there is any content state.
  const { audioType, contentState = {}, horizontalMargin, setPanel, showButton } = player
  // Lists and settings close through `showButton`, with the name of the row button that opened
  // them.
  const closeList = () => showButton('list')
  switch (player.panel) {
    case 'songs':
      return <SongList player={player} />
    case 'episodes':
      // Audiobooks share the 'episodes' panel but list chapters instead.
      return audioType === 'Audiobook' ? (
        <TextItemList
          {...chapterPanel(contentState)}
          styling={styling}
          horizontalMargin={horizontalMargin}
          onSelectItem={onSelectedItem}
          onClose={closeList}
        />
      ) : (
        <EpisodesSelection styling={styling} onSelectedItem={onSelectedItem} onHide={closeList} />
      )
    case 'settings':
      return (
        <SettingsView
          playerHandle={audioHandleRef}
          onClose={() => showButton('settings')}
          onStyle={() => setPanel('textSizing')}
        />
      )
    case 'textSizing':
      // Text sizing is reached from the settings, so closing it leads back there and not to the
      // player.
      return <TextSizingView playerHandle={audioHandleRef} onClose={() => setPanel('settings')} />
    default:
      return null
  }
}
