import { registerContentType, registerSubItemAdapter } from '../../app/items/contentAdapters'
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

/** Before anything asks for an adapter. */
export function registerAdapters(): void {
  registerSubItemAdapter(new SeriesEpisodeAdapter())
  registerSubItemAdapter(new SeasonAdapter())
  registerSubItemAdapter(new PodcastEpisodeAdapter())
  registerSubItemAdapter(new CourseLessonAdapter())
  registerSubItemAdapter(new AlbumSongAdapter())

  registerContentType(new MovieAdapter())
  registerContentType(new SeriesAdapter())
  registerContentType(new ChannelAdapter())
  registerContentType(new RecordingAdapter())
  registerContentType(new CamAdapter())
  registerContentType(new RadioAdapter())
  registerContentType(albumAdapter)
  registerContentType(podcastAdapter)
  registerContentType(new AudiobookAdapter())
  registerContentType(playlistsAdapter)
  registerContentType(new CourseAdapter())
  registerContentType(new GameAdapter())
  registerContentType(new FeedAdapter())
  registerContentType(new ShortAdapter())
  registerContentType(new VerticalsAdapter())
}
