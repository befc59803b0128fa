import { registerContentType, registerSubItemAdapter } from '../../app/items/contentAdapters'
import { ChannelAdapter } from './channelAdapter'
import { MovieAdapter } from './movieAdapter'
import { RecordingAdapter } from './recordingAdapter'
import { SeriesAdapter } from './seriesAdapter'
import {
  AlbumSongAdapter,
  CourseLessonAdapter,
  PodcastEpisodeAdapter,
  SeasonAdapter,
  SeriesEpisodeAdapter,
} from './subItemAdapters'

// Before anything asks for an adapter.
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
}
