import type { ContentAdapter } from '../../../base/app/items/adapterTypes'
import { registerContentType, registerSubItemAdapter } from '../../../base/app/items/contentAdapters'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { albumAdapter } from './audio/albumAdapter'
import { AudiobookAdapter } from './audio/audiobookAdapter'
import { playlistsAdapter } from './audio/playlistsAdapter'
import { podcastAdapter } from './audio/podcastAdapter'
import { RadioAdapter } from './audio/radioAdapter'
import { CamAdapter } from './camAdapter'
import { ChannelAdapter } from './channelAdapter'
import { CourseAdapter } from './courseAdapter'
import { FeedAdapter } from './feedAdapter'
import { GameAdapter } from './gameAdapter'
import { MovieAdapter } from './movieAdapter'
import { RecordingAdapter } from './recordingAdapter'
import { SeriesAdapter } from './seriesAdapter'
import { ShortAdapter } from './shortAdapter'
import {
  AlbumSongAdapter,
  CourseLessonAdapter,
  PodcastEpisodeAdapter,
  SeasonAdapter,
  SeriesEpisodeAdapter,
} from './subItemAdapters'
import { VerticalsAdapter } from './verticalsAdapter'

/** Must be called before an adapter is looked up. */
export function registerAdapters(): void {
  registerSubItemAdapter(new SeriesEpisodeAdapter())
  registerSubItemAdapter(new SeasonAdapter())
  registerSubItemAdapter(new PodcastEpisodeAdapter())
  registerSubItemAdapter(new CourseLessonAdapter())
  registerSubItemAdapter(new AlbumSongAdapter())

  const adapters: Record<ContentTypeName, ContentAdapter> = {
    Movies: new MovieAdapter(),
    Series: new SeriesAdapter(),
    Channels: new ChannelAdapter(),
    Recordings: new RecordingAdapter(),
    Cams: new CamAdapter(),
    Radios: new RadioAdapter(),
    Albums: albumAdapter,
    Podcasts: podcastAdapter,
    Audiobooks: new AudiobookAdapter(),
    Playlists: playlistsAdapter,
    Courses: new CourseAdapter(),
    Games: new GameAdapter(),
    RSSFeeds: new FeedAdapter(),
    Shorts: new ShortAdapter(),
    Verticals: new VerticalsAdapter(),
  }
  for (const adapter of Object.values(adapters)) registerContentType(adapter)
}
