// The entries of a screen's hero and content lists, with the kind of the element as key and its settings as value.
import * as z from 'zod/mini'
import { keys } from '../fieldTypes'
import { describeFaults, type Received } from '../parse'
import { DetailsElementSchema, DetailsRssElementSchema } from './details'
import { GenreGridElementSchema, GridElementSchema } from './grids'
import { GuideElementSchema } from './guide'
import type { HeaderSchema } from './header'
import { HeroElementSchema, MenuRailsElementSchema } from './hero'
import {
  AdsElementSchema,
  CastoolaAdsElementSchema,
  CastoolaFSElementSchema,
  EpgElementSchema,
  InputElementSchema,
  MenuElementSchema,
  MessagesElementSchema,
} from './pageElements'
import { type CastoolaVastSchema, PlayerElementSchema } from './player'
import { ContentItemDescriptorSchema, ContributorCardsRailSchema } from './rail'

/**
 * Accepts an object with any members and keeps them unchecked, but a text or a number still fails.
 */
const OpenElementSchema = z.looseObject({})

/** If an entry of a content list has several of these elements, the first in this sequence is checked. */
export const contentElementSchemas = {
  ...keys(PlayerElementSchema, 'player_video', 'player_audio', 'player_rss', 'player_video_vertical'),
  ...keys(ContentItemDescriptorSchema, 'round_rails', 'square_rails', 'widescreen_rails', 'rectangle_rails'),
  ...keys(ContentItemDescriptorSchema, 'top10_rails', 'genre_rails', 'morphing_rails', 'player_rails', 'banner_rails'),
  ...keys(ContentItemDescriptorSchema, 'long_rails', 'actors_rails', 'contributors_rails'),
  contributor_cards_rails: ContributorCardsRailSchema,
  ...keys(ContentItemDescriptorSchema, 'filter_rails', 'mixed_rails', 'promo_rails', 'grid_list_rails'),
  menu_rails: MenuRailsElementSchema,
  ...keys(ContentItemDescriptorSchema, 'widescreen_multi_rails', 'square_multi_rails', 'rectangle_multi_rails'),
  ...keys(ContentItemDescriptorSchema, 'player_multi_rails', 'long_multi_rails', 'morphing_multi_rails'),
  ...keys(ContentItemDescriptorSchema, 'round_multi_rails', 'tile_multi_rails'),
  ...keys(GridElementSchema, 'rectangle_grids', 'square_grids', 'widescreen_grids', 'round_grids'),
  ...keys(GridElementSchema, 'player_grids', 'long_grids'),
  genre_grids: GenreGridElementSchema,
  menus: MenuElementSchema,
  inputs: InputElementSchema,
  ads: AdsElementSchema,
  messages: MessagesElementSchema,
  list_downloads: OpenElementSchema,
  castoolaads: CastoolaAdsElementSchema,
  castoolafullscreen: CastoolaFSElementSchema,
  epg: EpgElementSchema,
  ...keys(DetailsElementSchema, 'details_top', 'details_contributor_standard'),
  details_rss_standard: DetailsRssElementSchema,
  ...keys(GuideElementSchema, 'guide_horizontal', 'guide_vertical', 'guide_compact'),
  ...keys(OpenElementSchema, 'torlix', 'subscriber_message', 'survey', 'webview', 'otas', 'dvrprogress', 'logotime'),
  ...keys(OpenElementSchema, 'logowide', 'searchbars', 'filterbars', 'interactive_card_grids'),
}

/** If an entry of a hero list has several of these elements, the first in this sequence is checked. */
export const heroElementSchemas = {
  ...keys(HeroElementSchema, 'sliders', 'sleeks', 'singles'),
  menu_rails: MenuRailsElementSchema,
  ...keys(ContentItemDescriptorSchema, 'widescreen_rails', 'rectangle_rails', 'square_rails', 'round_rails'),
  ...keys(DetailsElementSchema, 'details_top', 'details_sleek', 'details_audio_standard', 'details_playlist_standard'),
  ...keys(DetailsElementSchema, 'details_miracle', 'details_rss_standard', 'details_standard'),
  ...keys(DetailsElementSchema, 'details_contributor_standard', 'details_audiostandard'),
  ...keys(OpenElementSchema, 'custom_hero', 'banner_hero'),
}

/**
 * The keys of the table above, so adding an element there extends this type as well.
 */
export type ContentElementKind = keyof typeof contentElementSchemas

// `contentElementSchemas` leaves the members of these elements open, so their types come from headers, which can
// contain the same elements.
type HeaderElements = Pick<
  z.infer<typeof HeaderSchema>,
  'torlix' | 'otas' | 'dvrprogress' | 'logotime' | 'logowide' | 'searchbars' | 'filterbars'
>
/**
 * Kinds in both tables take their type from the hero table, since `Omit` removes them from the
 * content table first. The kinds in `HeaderElements` are removed too, as an open object would tell
 * nothing about their members.
 */
type Elements = typeof heroElementSchemas &
  Omit<typeof contentElementSchemas, keyof typeof heroElementSchemas | keyof HeaderElements> & {
    /**
     * Only the type has this kind. Neither table lists it, so an entry with just `castoolavast`
     * fails with "no known keys".
     */
    castoolavast: typeof CastoolaVastSchema
  }

/**
 * All kinds are optional in the type, but an entry that comes out of `entrySchema` has one key at
 * most.
 */
type Entry = { [Key in keyof Elements]?: z.infer<Elements[Key]> } & HeaderElements

/** An element of a screen, with its kind as key. */
export type ScreenElementEntry = Received<Entry>

/**
 * Builds the check for one entry from a table of schemas by kind. It finds the first known key
 * that has a value, checks that value with the schema of the key, and returns an object with that
 * key alone. Faults are reported as issues and not thrown, so callers can use `safeParse`.
 */
function entrySchema(schemas: Record<string, z.core.$ZodType>) {
  // The order of the table decides which element wins, so moving a line in a table can change the
  // result for entries with several elements.
  const names = Object.keys(schemas)
  return z.pipe(
    z.unknown(),
    z.transform((entry, payload): Entry => {
      // The added issue is what makes the parse fail. The empty object merely satisfies the return
      // type.
      const fail = (message: string) => {
        payload.issues.push({ code: 'custom', message, input: entry })
        return {}
      }
      if (typeof entry !== 'object' || entry === null) return fail('entry must be an object')
      const elements = entry as Record<string, unknown>
      // Keys with null are passed over: `{ player_video: null, square_rails: {…} }` is checked as
      // `square_rails`, although `player_video` comes first in the table.
      const name = names.find(name => elements[name] != null)
      if (name === undefined) {
        const present = Object.keys(elements)
        // Known keys without values mean an empty entry, not a fault, so `{ menus: null }` and
        // `{}` both give `{}`. With an unknown key, as in `{ menus: null, foo: 1 }`, the entry
        // fails and the message lists `menus,foo`.
        if (present.every(key => names.includes(key))) return {}
        return fail(`no known keys in entry (keys present: ${present.join(',')})`)
      }
      // The name comes from the keys of `schemas`, so the schema is sure to exist. If this element
      // is invalid the whole entry fails, and a later element in it isn't tried.
      const result = z.safeParse(schemas[name]!, elements[name])
      // Other keys of the entry are left out. `toScreenElements` depends on this, as it takes the
      // first key for the kind.
      return result.success
        ? { [name]: result.data }
        : fail(`invalid ${name}: ${describeFaults(result.error).join('; ')}`)
    }),
  )
}

/**
 * These two report what is wrong with a single entry, whereas the array schemas below drop faulty
 * entries without a message.
 */
export const ScreenContentEntrySchema = entrySchema(contentElementSchemas)
export const ScreenHeroEntrySchema = entrySchema(heroElementSchemas)

// Drops invalid entries, which would make the whole list invalid.
const validEntries = (entrySchema: typeof ScreenContentEntrySchema) =>
  z.pipe(
    z.array(z.unknown()),
    z.transform(entries =>
      entries.flatMap(entry => {
        // Each entry is parsed on its own, so its issues stay in `result` and don't reach the
        // list.
        const result = z.safeParse(entrySchema, entry)
        // Empty entries succeed as `{}` and need the second condition to be dropped. Of `[{ menus:
        // null }, { foo: 1 }, { webview: {} }]` only the last remains: the first is empty and the
        // second fails.
        return result.success && Object.keys(result.data).length > 0 ? [result.data] : []
      }),
    ),
  )

/**
 * The list itself must still be an array, or the parse fails. The remaining entries keep their
 * order, and a list without valid entries becomes `[]`.
 */
export const ScreenContentArraySchema = validEntries(ScreenContentEntrySchema)
export const ScreenHeroArraySchema = validEntries(ScreenHeroEntrySchema)
