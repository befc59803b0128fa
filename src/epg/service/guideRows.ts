// Which channels a guide lists.
import { SEARCH_MIN_QUERY_LENGTH } from '../../app/constants'
import { foldText, isFoundIn, matchesName } from '../../app/texts/foldText'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import type { EpgChannel } from '../../schemas/epg'

/** The rows of these channels, in their order. A channel that the guide doesn't know is left out. */
export const channelsCategoriesEpg = (
  guide: readonly EpgChannel[] | undefined,
  channels: readonly { _id: string }[],
): EpgChannel[] => (guide ? channels.flatMap(({ _id }) => guideOfChannel(guide, _id) ?? []) : [])

const isNumber = (text: string) => /^\d+$/.test(text)

/**
 * What a typed text searches for: nothing while it is too short, unless it may be a channel's number. The keyboard of a
 * phone puts a space behind a word that it has suggested.
 */
export function searchQuery(typed: string): string {
  const text = typed.trim()
  return isNumber(text) || text.length >= SEARCH_MIN_QUERY_LENGTH ? foldText(text) : ''
}

/** Digits find channels by name and number; any other query finds them by their programmes too. */
export function searchRows(rows: readonly EpgChannel[], query: string): readonly EpgChannel[] {
  if (!query) return rows
  const has = (text: string | undefined) => text !== undefined && isFoundIn(query, text)
  const readsTitles = !isNumber(query)
  return rows.filter(
    ({ n = '', d, epg }) =>
      matchesName(query, n) || (d && has(String(d))) || (readsTitles && epg?.some(program => has(program.n))),
  )
}
