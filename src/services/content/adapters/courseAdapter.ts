import type {
  ItemWithLatestEntry,
  PlayOptions,
  PressTarget,
  SubItemOptions,
} from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentNavigation } from '../../../base/app/stores/contentNavigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { getLatestEntry } from '../playback/latestEntry'
import { awaitUnlessSuperseded } from '../playback/miniPlayerPress'
import { buildCourseQueue } from '../playback/queueBuilders'
import { BaseContentAdapter } from './baseContentAdapter'
import { stampCourseSubItems } from './subItemStamps'

type Lesson = ContentNavigation['courseNav']['subItems'][number]

export class CourseAdapter extends BaseContentAdapter<'Courses'> {
  readonly type = 'Courses'
  readonly uiConfig = {
    ...this.baseUIConfig,
    reportingPageType: 'Course Details',
    castoolaAdType: 'v',
    ppvDisplayName: 'Course',
  } as const

  navigateToDetails(course: ContentItem): void {
    Navigation.push(this.detailsRoute, { contentId: course._id })
  }

  override onGridItemPress(item: ContentItem, index: number, contentType: string): void {
    if (contentType === 'Course') this.playSubItem(undefined, index)
    else this.play(item)
  }

  play(item: ContentItem, { index = 0, startType }: PlayOptions & { index?: number } = {}): void {
    const course = stampCourseSubItems(item)
    const lesson = course.lessons?.[index]
    if (!lesson) this.navigateToDetails(item)
    else {
      this.setNavState({ item: course })
      this.playLesson(lesson, index, course.lessons, startType)
    }
  }

  override playSubItem(subItem: Lesson | undefined, index: number, { startType }: SubItemOptions = {}): void {
    const { lessons = [] } = this.getNavState().item ?? {}
    const lesson = subItem ?? lessons[index]
    if (lesson) this.playLesson(lesson, index, lessons, startType)
  }

  playLesson(subItem: Lesson, subItemIndex: number, subItems: Lesson[] = [], startType?: string): void {
    const { item: course } = this.getNavState()
    this.setNavState({
      subItem,
      subItemIndex,
      subItems,
      ...(course && { queue: buildCourseQueue(course, subItem._id) }),
    })
    this.navigateToPlayer(startType ? { startType } : undefined)
  }

  // Opens or plays the newest lesson. If it can't be found, the details of the course open.
  override async navigateToLatest(item: ItemWithLatestEntry, target: PressTarget): Promise<void> {
    const latestId = getLatestEntry(item)?._id
    const course = latestId ? await awaitUnlessSuperseded(this.fetchDetails(item._id)) : undefined
    if (course === 'overtaken') return
    const index = course?.lessons?.findIndex(({ _id }) => _id === latestId) ?? -1
    if (!course || index < 0) this.navigateToDetails(item)
    else if (target === 'player') this.play(course, { index })
    else Navigation.push(this.detailsRoute, { contentId: item._id, episodeId: latestId })
  }
}
