// The downloads of the chosen profile, as rails show them. Downloading isn't built yet, so there are none.
import type { ContentItem } from '../../schemas/contentItem'

export type DownloadTasks = readonly object[]

const NO_TASKS: DownloadTasks = []

export const useDownloads = (): DownloadTasks => NO_TASKS

export const formatDownloadsByContentType = (
  _tasks: DownloadTasks,
  _type: string,
  _connected: boolean,
): ContentItem[] => []

export const formatPlaylistDownloads = (_connected: boolean): ContentItem[] => []
