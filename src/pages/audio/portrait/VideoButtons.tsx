import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faPodcast } from '@fortawesome/free-solid-svg-icons/faPodcast'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { setPlayerFullScreen } from '../../../base/app/layout/fullScreen'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { PlayerText } from '../../player/PlayerText'
import type { AudioMode } from '../screen/useAudioLikeUI'

/** Buttons that show or hide an episode's video, and open it in full screen. */
export function VideoButtons({ mode, toggleMode }: { mode: AudioMode; toggleMode: () => void }) {
  const label = mode === 'audio' ? 'show_video' : 'hide_video'
  const size = getFontSize('text-base')
  const buttonStyle = {
    position: 'absolute',
    bottom: s(12),
    height: s(34),
    paddingHorizontal: s(10),
    flexDirection: 'row',
    alignItems: 'center',
  } as const
  return (
    <>
      <Pressable
        {...a11yProps(['audio_player', 'toggle_mode', 'button'], label)}
        onPress={toggleMode}
        style={[buttonStyle, { left: s(32), gap: s(10), borderRadius: 8, backgroundColor: 'rgba(255, 255, 255, 0.2)' }]}
      >
        <Icon icon={faPodcast} color="white" size={size} />
        <PlayerText size="text-base">{getTranslation(label)}</PlayerText>
      </Pressable>
      {mode === 'video' && (
        <Pressable
          {...a11yProps(['audio_player', 'expand_orientation', 'button'], 'fullscreen')}
          onPress={() => setPlayerFullScreen(true)}
          style={[buttonStyle, { right: s(32) }]}
        >
          <Icon icon={faExpand} color="white" size={size} />
        </Pressable>
      )}
    </>
  )
}
