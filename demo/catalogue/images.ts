// File names of the catalogue's images. Also registers what each image shows.
import { registerImageSubject } from '../images/imageSubjects'
import {
  audio,
  genres as categories,
  channels,
  courses,
  feeds,
  films,
  games,
  programs,
  reels,
  series,
  shorts,
  type TitleRecord,
} from './records'

const VARIANTS = ['poster', 'widescreen', 'background', 'square', 'tile', 'logo']

/**
 * Gives, for "m1" and the variant "poster", the file "m1-poster.jpg". Only logos are PNG files.
 * Callers that pass no list get all six variants.
 */
export const imagesOf = (id: string, variants = VARIANTS) =>
  Object.fromEntries(variants.map(variant => [variant, `${id}-${variant}.${variant === 'logo' ? 'png' : 'jpg'}`]))

/** Converts a name such as "Sanne de Wit" to "sanne-de-wit". */
export const fileNameOf = (name: string) =>
  name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9 -]/g, '')
    .trim()
    .replace(/[ -]+/g, '-')

export const portraitFileOf = (person: string) => `${fileNameOf(person)}.jpg`

/** The full URL of an image, for responses whose readers don't know its folder. */
export const imageAddress = (origin: string, folder: string, name: string) =>
  `${origin}/resizer/eu/demo-main/${folder}/images/${name}?w=640`

/**
 * Registers names without variant or extension. They must be built just like the ids in the items,
 * or an image would have no subject.
 */
export function registerCatalogueImages() {
  const register = (name: string, title: string, genre?: string) =>
    registerImageSubject(name, { title, genre, kind: 'title' })
  // The first genre stands for the whole title, so the order of a record's genres matters.
  for (const { id, name, genres } of [...films, ...series, ...shorts] as TitleRecord[]) register(id, name, genres[0])
  for (const { id, genres, seasons } of series) {
    seasons.forEach(({ episodes }, season) => {
      // Episodes are numbered by the order of their keys, counting from 1, as seasons are:
      // "s2-1-3" is the third episode of the first season.
      Object.keys(episodes).forEach((name, episode) => {
        register(`${id}-${season + 1}-${episode + 1}`, name, genres[0])
      })
    })
  }
  for (const [name, { id }] of Object.entries(categories)) register(id, name, name)
  const { albums, podcasts, audiobooks, playlists, cams, radios } = audio
  // These records pass their `look` where films and series pass a genre.
  for (const { id, name, look } of [
    ...albums,
    ...podcasts,
    ...audiobooks,
    ...playlists,
    ...cams,
    ...feeds,
    ...courses,
    ...reels,
    ...games,
  ])
    register(id, name, look)
  // Registers the units that have images of their own. Songs are missing because they show their
  // album's image.
  for (const { id, look, units } of [...podcasts, ...courses, ...reels]) {
    for (const [index, [name]] of units.entries()) register(`${id}-${index + 1}`, name, look)
  }
  for (const { id, name } of [...channels, ...radios]) registerImageSubject(id, { title: name, kind: 'channel' })
  // Flattens the nested groups of programmes, including entries that are arrays. Plain strings
  // among them have no name or genre and are skipped.
  for (const entry of Object.values(programs).flatMap(Object.values).flat()) {
    if (typeof entry !== 'string') register(fileNameOf(entry.name), entry.name, entry.genre)
  }
}
