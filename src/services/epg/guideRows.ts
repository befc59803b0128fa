// Selects the channels that a guide lists.
import { SEARCH_MIN_QUERY_LENGTH } from '../../base/app/constants'
import { foldText, isFoundIn, matchesName } from '../../base/app/texts/foldText'
import type { EpgChannel } from '../../base/schemas/epg'
import { guideOfChannel } from '../content/guide/guideOfChannel'

/** The guide's rows of these channels, in the same order. */
export const channelsCategoriesEpg = (
  guide: readonly EpgChannel[] | undefined,
  channels: readonly { _id: string }[],
): EpgChannel[] => (guide ? channels.flatMap(({ _id }) => guideOfChannel(guide, _id) ?? []) : [])

const isNumber = (text: string) => /^\d+$/.test(text)

/** The text is trimmed, as phone keyboards may add a space after a suggested word. */
export function toSearchQuery(typed: string): string {
  const text = typed.trim()
  return isNumber(text) || text.length >= SEARCH_MIN_QUERY_LENGTH ? foldText(text) : ''
}

/** A number is only searched for in the channels' names and numbers, not in programme titles. */
export function searchRows(rows: readonly EpgChannel[], query: string): readonly EpgChannel[] {
  if (!query) return rows
  const has = (text: string | undefined) => text !== undefined && isFoundIn(query, text)
  const searchesTitles = !isNumber(query)
  return rows.filter(
    ({ n = '', d, epg }) =>
      matchesName(query, n) || (d && has(String(d))) || (searchesTitles && epg?.some(program => has(program.n))),
  )
}
