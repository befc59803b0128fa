// The adapters of items that belong to another one: episodes, seasons, lessons and songs.
import type { SubItemAdapter as Contract } from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import { type ScreenName, ScreenNames } from '../../../base/app/routes/screenNames'
import { coerce } from '../../../base/schemas/coerce'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { SUB_ITEM_SCHEMAS, type SubItem, type SubItemType } from '../../../base/schemas/subItem'
import { isPlainObject, type PlainObject } from '../../../base/schemas/values'
import { albumAdapter } from './audio/albumAdapter'
import { podcastAdapter } from './audio/podcastAdapter'

abstract class SubItemAdapter implements Contract {
  abstract readonly type: SubItemType
  abstract readonly aliases: readonly string[]
  abstract readonly detailsRoute: ScreenName
  abstract readonly parentContentType: ContentTypeName
  readonly mixedTileShape: Contract['mixedTileShape'] = 'Widescreen'

  // Removes fields that the schema lacks.
  prepareItem(raw: unknown): SubItem {
    const schema = SUB_ITEM_SCHEMAS[this.type]
    const item = coerce(schema, { ...(isPlainObject(raw) && raw), _contentType: this.type }) as PlainObject
    const listed = Object.entries(item).filter(([key]) => Object.hasOwn(schema.shape, key))
    return { _id: '', ...Object.fromEntries(listed) } as SubItem
  }

  getSubtitle({ grandparent_name, parent_name }: SubItem): string | undefined {
    return grandparent_name ?? parent_name
  }

  getParentRef(item: SubItem) {
    const _id = this.parentIdOf(item)
    return _id ? { _id, _contentType: this.parentContentType } : null
  }

  navigateToDetails(item: SubItem): void {
    const contentId = this.parentIdOf(item)
    if (contentId) Navigation.push(this.detailsRoute, { contentId, ...this.childParams(item) })
  }

  playFromCard(item: SubItem): void {
    this.navigateToDetails(item)
  }

  protected parentIdOf({ parent_id }: SubItem): string | undefined {
    return parent_id
  }

  // The route parameters that tell the details page which child to show.
  protected childParams({ _id }: SubItem): { seasonId?: string; episodeId?: string } {
    return { episodeId: _id }
  }
}

export class SeriesEpisodeAdapter extends SubItemAdapter {
  readonly type = 'SeriesEpisode'
  readonly aliases = ['series-episodes']
  readonly detailsRoute = ScreenNames.Seasons
  readonly parentContentType = 'Series'

  // Returns the id of the series, because the `parent_id` of an episode is its season.
  protected override parentIdOf({ grandparent_id }: SubItem) {
    return grandparent_id
  }

  protected override childParams({ _id, parent_id }: SubItem) {
    return { seasonId: parent_id, episodeId: _id }
  }
}

export class SeasonAdapter extends SubItemAdapter {
  readonly type = 'Season'
  readonly aliases = ['seasons']
  readonly detailsRoute = ScreenNames.Seasons
  readonly parentContentType = 'Series'

  protected override childParams({ _id }: SubItem) {
    return { seasonId: _id }
  }
}

export class PodcastEpisodeAdapter extends SubItemAdapter {
  readonly type = 'PodcastEpisode'
  readonly aliases = ['podcast-episodes']
  readonly detailsRoute = ScreenNames.Podcast
  readonly parentContentType = 'Podcasts'
  override readonly mixedTileShape = 'Square'

  override playFromCard({ _id, parent_id }: SubItem): void {
    if (parent_id) void podcastAdapter.openEpisode(parent_id, _id, 'player')
  }
}

export class CourseLessonAdapter extends SubItemAdapter {
  readonly type = 'CourseLesson'
  readonly aliases = ['course-lessons']
  readonly detailsRoute = ScreenNames.Course
  readonly parentContentType = 'Courses'
}

export class AlbumSongAdapter extends SubItemAdapter {
  readonly type = 'AlbumSong'
  readonly aliases = ['album-songs']
  readonly detailsRoute = ScreenNames.Album
  readonly parentContentType = 'Albums'
  override readonly mixedTileShape = 'Square'

  override getSubtitle({ artist, parent_name }: SubItem): string | undefined {
    return artist || parent_name
  }

  override playFromCard({ _id, parent_id }: SubItem): void {
    if (parent_id) void albumAdapter.playSongFromCard(parent_id, _id)
  }
}
